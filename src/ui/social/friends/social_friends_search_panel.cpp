#include "ui/social/friends/social_friends_search_panel.h"

#include <algorithm>

#include "foundation/lookups/texts.h"
#include "social/social_data_manager.h"
#include "ui/framework/guidance/raycast_blocker.h"
#include "ui/framework/ui_system.h"

Routine SocialFriendsSearchPanel::SearchRequest(std::string key) {
    _hasSearched = true;
    auto request = std::make_shared<char>();
    _request = request;
    _scroll->CleanUp();
    _scrollContentEmpty->GetObject().SetActive(false);
    // Waits until an earlier search has ended, and drops the players whom it has found.
    co_await Until([] { return !SocialDataManager::FriendListRequest().IsSearching(); });
    SocialDataManager::PlayerProfiles().CleanUpSearchedPlayers();
    const bool isAnswered = co_await SocialDataManager::FriendListRequest().SearchPlayersRoutine(std::move(key));
    SetEmptyText("flash:1592473779");
    TellWhyEmpty(!isAnswered);
    request.reset();
    _scroll->Initialize(GetSearchedParams());
}

void SocialFriendsSearchPanel::Clear() {
    SocialFriendsListPanel::Clear();
    _hasSearched = false;
}

Event<>* SocialFriendsSearchPanel::ListChanged() const {
    return &SocialDataManager::PlayerProfiles().FriendsCountChange;
}

void SocialFriendsSearchPanel::EndSearch() {
    if (_scroll->IsEmpty()) {
        _hasSearched = false;
        _scroll->CleanUp();
    }
    SetEmptyText(NobodyProposed);
    Initialize();
}

SocialFriendsItemScroll::Params SocialFriendsSearchPanel::GetRandomParams() const {
    PlayerProfilesService& profiles = SocialDataManager::PlayerProfiles();
    const PlayerProfilesService::Profiles fromFacebook = profiles.PlayerProfilesByFbFriends();
    SocialFriendsItemScroll::Params list{PointerHelper::LoadLocale("flash:1592474198")};
    for (const PlayerProfile* profile : profiles.PlayerProfileByRandom())
        if (!profiles.IsQxFriend(profile->Id))
            list.ItemDatas.push_back(InvitingCardOf(*profile, std::ranges::count(fromFacebook, profile) > 0));
    return list;
}

SocialFriendsItemScroll::Params SocialFriendsSearchPanel::GetSearchedParams() const {
    const PlayerProfilesService& profiles = SocialDataManager::PlayerProfiles();
    SocialFriendsItemScroll::Params list{PointerHelper::LoadLocale("flash:1592478428")};
    for (const PlayerProfile* profile : profiles.PlayerProfileBySearch())
        list.ItemDatas.push_back(InvitingCardOf(*profile, profiles.IsQxFriend(profile->Id)));
    return list;
}

SocialFriendsItem::Params SocialFriendsSearchPanel::InvitingCardOf(const PlayerProfile& profile, bool isFriend) const {
    const bool isAsked = SocialDataManager::PlayerProfiles().IsSentInviteFriend(profile.Id);
    SocialFriendsItem::Params card = CardOf(profile);
    card.VisibleButtonsConfig = {.IsCanSendFriendRequest = !isAsked && !isFriend, .IsInviteAlreadySent = isAsked};
    return card;
}

void SocialFriendsSearchPanel::OnItemCountChange() {
    _scrollContentEmpty->GetObject().SetActive(_scroll->IsEmpty() && !IsAwaitingAnswer());
}

void SocialFriendsSearchPanel::SetTutorialState(const SocialTutorialParams& params) {
    if (params.State != TutorialSocialState::OnFindFriendTap) return;
    if (SocialFriendsItem* first = _scroll->GetFriendItem(0)) {
        Object &card = first->GetObject(), &button = first->SendButton();
        Object& shown = button.IsActive() ? button : card;  // a player who was asked before has no button
        UISystem::UiRaycastBlocker().UiBlockAllExcept(false, params.ClickCallback, RaycastBlocker::BlockMode::UiMode,
                                                      {&shown, &card});
    } else if (params.ClickCallback) {
        params.ClickCallback();  // without a connection nobody is proposed, and the tutorial has to go on
    }
}

TabItemToggle::Params SocialFriendsSearchPanel::GetTabItemToggleData() const {
    return {.Title = PointerHelper::LoadLocale("flash:1592474095")};
}
