#pragma once
#include <optional>

#include "ui/social/cards/social_friends_item.h"
#include "ui/social/tabs/tab_item_panel.h"

class SocialProfileEditName;

/// The group of tabs in which players change the look of their card. The name field and the pickers change a copy of
/// the profile, which counts only once it is saved.
class PlayerProfileEditPanel : public TabItemPanel {
public:
    /// Copies the player's profile for editing, unless that was done since they came to these tabs.
    void InitializeItem();
    /// The edited copy of the player's profile, made by `InitializeItem`. Code that changes the copy calls `Apply`.
    PlayerProfile& PlayerProfileEdit() { return *_playerProfileEdit; }
    /// Shows the edited profile on the preview card.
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
