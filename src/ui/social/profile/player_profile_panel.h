#pragma once
#include <optional>

#include "ui/social/cards/social_friends_item.h"
#include "ui/social/tabs/tab_item_panel.h"

/// The group of tabs for one player's card, by default the player's own. It leads on to that player's statistics.
class PlayerProfilePanel : public TabItemPanel {
public:
    /// Fills the player's card, unless that was done since this group of tabs was last opened.
    void InitializeItem();
    /// Brings the card up to date if it is the player's own.
    void RefreshItem();
    /// Returns the profile on the card, once `InitializeItem` has filled it.
    const ::PlayerProfile& PlayerProfile() const { return *_playerProfile; }
    bool IsProfilePanelByMe() const;
    /// Hides the buttons that the card's three dots have brought up, when the card can no longer be seen.
    void OnPageLeft() { _hiddenButtons->CleanUp(); }

    void SetPlayerId(const std::string& id) override { _displayedPlayerProfileId = id; }
    void SetTutorialState(const SocialTutorialParams& params) override;
    void Initialize() override { _linkedTabItemToggle->ChangeTab(); }
    void CleanUp() override { _playerProfile.reset(); }
    void OnWindowClosed() override { CleanUp(); }
    TabItemToggle::Params GetTabItemToggleData() const override;

    static void Describe(Fields<PlayerProfilePanel>& f);

private:
    SocialFriendsItem::Params CardParams() const;
    void ShowNews();

    Ref<SocialFriendsItem> _profileItem;
    Ref<SocialFriendItemHiddenButtons> _hiddenButtons;
    Ref<Object> _editButton;
    Ref<NotificationCounter> _editNews;  // on the edit button: how many avatars and the like are new
    int _shownNews = -1;                 // the number on that badge, which pulses when it changes
    std::optional<::PlayerProfile> _playerProfile;
    std::string _displayedPlayerProfileId;  // whom the card is to show next; "" for the player
};
