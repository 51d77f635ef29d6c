#include "ui/social/profile/player_profile_panel.h"

#include <utility>

#include "economy/account/user_manager.h"
#include "economy/stock/stock_manager.h"
#include "foundation/lookups/texts.h"
#include "social/social_data_manager.h"
#include "ui/framework/animations/attention_animations.h"
#include "ui/social/tabs/tab_panel.h"

namespace {

/// Returns the profile of the player with this id, or the player's own for "". A stranger whose profile has not come
/// has only an id.
PlayerProfile ProfileToShow(const std::string& id) {
    if (id.empty()) return UserManager::MyProfile().Data();
    if (const PlayerProfile* known = SocialDataManager::PlayerProfiles().GetById(id)) return *known;
    PlayerProfile unknown;
    unknown.Id = id;
    return unknown;
}

}  // namespace

void PlayerProfilePanel::InitializeItem() {
    _hiddenButtons->Initialize(
        {.OnRemove = [this](const std::string&) { GetObject().GetAbove<TabPanel>()->OnBackButton(); }});
    ShowNews();
    if (_playerProfile) return;
    _playerProfile = ProfileToShow(std::exchange(_displayedPlayerProfileId, {}));
    _profileItem->Initialize(CardParams());
    _editButton->SetActive(IsProfilePanelByMe());
}

void PlayerProfilePanel::ShowNews() {
    const int news = StockManager::CustomProfileElements().CountAll();
    if (std::exchange(_shownNews, news) != news) NotificationCounterHelper::SetNotificationCount(*_editNews, news);
}

void PlayerProfilePanel::RefreshItem() {
    ShowNews();
    if (!_playerProfile || !IsProfilePanelByMe()) return;
    _playerProfile = UserManager::MyProfile().Data();
    if (const SocialFriendsItem::Params card = CardParams(); !_profileItem->Shows(card)) _profileItem->Initialize(card);
}

bool PlayerProfilePanel::IsProfilePanelByMe() const {
    return _playerProfile->Id == UserManager::MyProfile().Data().Id;
}

SocialFriendsItem::Params PlayerProfilePanel::CardParams() const {
    const std::string& id = _playerProfile->Id;
    const bool isOwn = IsProfilePanelByMe(), isFriend = SocialDataManager::PlayerProfiles().IsQxFriend(id);
    const SocialFriendItemHiddenButtons::ConfigData more{
        .IsCanVisit = !isOwn,
        .IsCanRemove = !isOwn && isFriend && id != SocialDataManager::MayorId,
        .IsCanEditProfile = isOwn};
    return {.Profile = *_playerProfile,
            .FriendshipSource = isOwn || isFriend ? FriendshipSource::Random : FriendshipSource::Facebook,
            .VisibleButtonsConfig = {.IsCanCopyPlayerId = true},
            .HiddenButtonsConfig = more,
            .HiddenButtons = _hiddenButtons};
}

void PlayerProfilePanel::SetTutorialState(const SocialTutorialParams& params) {
    if (params.State == TutorialSocialState::OnMyDataTap)
        BlockAllExcept(_profileItem->GetFrameForTutorial(), params.ClickCallback);
}

TabItemToggle::Params PlayerProfilePanel::GetTabItemToggleData() const {
    return {.Title = PointerHelper::LoadLocale("flash:1562073894"),
            .Notifications = StockManager::CustomProfileElements().CountAll()};
}

void PlayerProfilePanel::Describe(Fields<PlayerProfilePanel>& f) {
    f.Base<TabItemPanel>();
    f("profileItem", &PlayerProfilePanel::_profileItem);
    f("hiddenButtons", &PlayerProfilePanel::_hiddenButtons);
    f("editButton", &PlayerProfilePanel::_editButton);
    f("editNews", &PlayerProfilePanel::_editNews);
}
