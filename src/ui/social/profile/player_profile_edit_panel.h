#pragma once
#include <optional>

#include "ui/social/cards/social_friends_item.h"
#include "ui/social/tabs/tab_item_panel.h"

class SocialProfileEditName;

/// The group in which the player dresses his card. The name field and the pickers change a copy of the profile, which
/// counts only once it is applied.
class PlayerProfileEditPanel : public TabItemPanel {
public:
    /// Begins an edit, unless one runs since the group was last chosen.
    void InitializeItem();
    /// The copy, after `InitializeItem`. Whoever changes it calls `Apply`.
    PlayerProfile& PlayerProfileEdit() { return *_playerProfileEdit; }
    /// Shows the copy on the preview card.
    void Apply();

    void SetTutorialState(const SocialTutorialParams& params) override;
    void Initialize() override { _linkedTabItemToggle->ChangeTab(); }
    void CleanUp() override { _playerProfileEdit.reset(); }
    void OnWindowClosed() override { CleanUp(); }
    TabItemToggle::Params GetTabItemToggleData() const override;

    static void Describe(Fields<PlayerProfileEditPanel>& f);

private:
    void SaveAndReturn();
    void Return() { _returnTabItemToggle->ChangeTab(); }

    Ref<TabItemToggle> _returnTabItemToggle;
    Ref<SocialFriendsItem> _profileItem;
    Ref<SocialProfileEditName> _editName;
    Ref<Object> _applyButton;
    std::optional<PlayerProfile> _playerProfileEdit;
};
