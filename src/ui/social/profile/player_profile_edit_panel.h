#pragma once
#include <optional>

#include "ui/social/cards/social_friends_item.h"
#include "ui/social/tabs/tab_item_panel.h"

class SocialProfileEditName;

/// The group of tabs in which the player changes the look of their card. The name field and the pickers change a copy
/// of the profile, which counts only once the player saves it.
class PlayerProfileEditPanel : public TabItemPanel {
public:
    /// Makes the copy of the profile, unless that has been done since the group was last chosen.
    void InitializeItem();
    /// Returns the copy of the profile, which `InitializeItem` has made. Whoever changes the copy calls `Apply`.
    PlayerProfile& PlayerProfileEdit() { return *_playerProfileEdit; }
    /// Shows the copy of the profile on the preview card.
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
