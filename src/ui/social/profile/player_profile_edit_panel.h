#pragma once
#include <optional>

#include "ui/social/cards/social_friends_item.h"
#include "ui/social/tabs/tab_item_panel.h"

class SocialProfileEditName;

/// The group of tabs in which the player changes the look of their card. The name field and the pickers change a copy
/// of the profile, which counts only once the player saves it.
class PlayerProfileEditPanel : public TabItemPanel {
public:
    /// Makes the copy of the player's profile that they edit, unless it has been made since they came to these tabs.
    void InitializeItem();
    /// Returns the copy of the player's profile that they edit, once `InitializeItem` has made it. Code that changes
    /// the copy calls `Apply`.
    PlayerProfile& PlayerProfileEdit() { return *_playerProfileEdit; }
    /// Shows the edited copy of the player's profile on the preview card.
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
