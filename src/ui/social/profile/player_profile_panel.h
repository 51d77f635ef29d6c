#pragma once
#include <optional>

#include "ui/social/cards/social_friends_item.h"
#include "ui/social/tabs/tab_item_panel.h"

/// The group that shows one player's card, the player's own unless another was asked for. It leads on to his numbers.
class PlayerProfilePanel : public TabItemPanel {
public:
    /// Fills the card, unless it shows somebody since the group was last chosen.
    void InitializeItem();
    /// The player's own card follows what he becomes.
    void RefreshItem();
    /// After `InitializeItem`.
    const ::PlayerProfile& PlayerProfile() const { return *_playerProfile; }
    bool IsProfilePanelByMe() const;
    /// The card can no longer be seen.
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
    Ref<NotificationCounter> _editNews;  // new things to wear wait behind that button
    int _shownNews = -1;                 // the number on it: it pulses when that changes
    std::optional<::PlayerProfile> _playerProfile;
    std::string _displayedPlayerProfileId;  // of whom the card is to show next; "": the player
};
