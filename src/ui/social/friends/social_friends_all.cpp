/*
 * Builds the list of friends from two sources and decides what stands around it. `GetParams` makes
 * the cards, with Facebook friends first and the game's own friends after them.
 * `OnItemCountChange` then chooses between the search field, the reward for connecting and the
 * note for an empty list.
 */
#include "ui/social/friends/social_friends_all.h"

#include <algorithm>

#include "foundation/lookups/texts.h"
#include "server/reachability/internet_reachability_manager.h"
#include "social/facebook_manager.h"
#include "social/social_data_manager.h"
#include "ui/social/cards/social_friends_filter_panel.h"
#include "ui/social/friends/social_friends_facebook_reward.h"

void SocialFriendsAll::Initialize() {
    // Read before the base class runs, so the answer does not depend on what it does with the id.
    const bool hasFocus = !_focusedPlayerId.empty();
    SocialFriendsListPanel::Initialize();
    _facebookReward->Initialize();
    const bool hasTwoSources = FacebookManager::IsGettingFacebookFriendsEnabled();
    _filterPanel->GetObject().SetActive(hasTwoSources);
    // With a player in focus the filter stays off, since it could hide the very card that is to be
    // pointed at.
    if (hasTwoSources && !hasFocus) _filterPanel->InitFocusOnFacebookReward();
}

void SocialFriendsAll::OnConnected() {
    if (_scroll->IsInitialized()) ReloadScroll();
}

void SocialFriendsAll::Clear() {
    SocialFriendsListPanel::Clear();
    _filterPanel->ClearAllFilters();
}

SocialFriendsItemScroll::Params SocialFriendsAll::GetParams() {
    PlayerProfilesService& profiles = SocialDataManager::PlayerProfiles();
    SocialFriendsItemScroll::Params list{PointerHelper::LoadLocale("flash:1592405665")};

    const PlayerProfilesService::Profiles fromFacebook = profiles.PlayerProfilesByFbFriends();
    for (const PlayerProfile* profile : fromFacebook) {
        SocialFriendsItem::Params& card = list.ItemDatas.emplace_back(CardOf(*profile));
        card.FriendshipSource = FriendshipSource::Facebook;
        card.VisibleButtonsConfig = {.IsCanVisit = true};
        card.HiddenButtonsConfig = {.IsCanViewProfile = true};
    }
    for (const PlayerProfile* profile : profiles.PlayerProfilesByQxFriends()) {
        // Somebody who is a friend in both ways is listed once, with the Facebook card. The
        // comparison is by pointer, so it relies on both lists pointing to the same profile
        // objects.
        if (std::ranges::count(fromFacebook, profile) > 0) continue;
        const bool isVisited = profile->Id == SocialDataManager::VisitFriend()->PlayerId();
        SocialFriendsItem::Params& card = list.ItemDatas.emplace_back(CardOf(*profile));
        card.VisibleButtonsConfig = {.IsCanVisit = !isVisited, .IsAlreadyVisiting = isVisited};
        // The mayor gets no button for removal.
        card.HiddenButtonsConfig = {.IsCanViewProfile = true, .IsCanRemove = profile->Id != SocialDataManager::MayorId};
    }
    return list;
}

Event<>* SocialFriendsAll::ListChanged() const {
    return &SocialDataManager::PlayerProfiles().FriendsCountChange;
}

void SocialFriendsAll::OnItemCountChange() {
    // Typed search text rules the reward out: the list may then be empty because of the search,
    // and the note is shown instead. The two never appear together, as one needs `couldConnect`
    // and the other its opposite.
    const bool couldConnect = !FacebookManager::IsConnected() && _search->IsEmpty() &&
                              InternetReachabilityManager::Status() != NetStatus::Offline;
    _search->GetObject().SetActive(IsFilterUseful());
    _facebookReward->GetObject().SetActive(_scroll->IsEmpty() && couldConnect &&
                                           !FacebookManager::IsConnectRewardReceived());
    _scrollContentEmpty->GetObject().SetActive(_scroll->IsEmpty() && !couldConnect);
}

TabItemToggle::Params SocialFriendsAll::GetTabItemToggleData() const {
    return {.Title = PointerHelper::LoadLocale("flash:1592403087")};
}

void SocialFriendsAll::Describe(Fields<SocialFriendsAll>& f) {
    f.Base<SocialFriendsListPanel>();
    f("facebookReward", &SocialFriendsAll::_facebookReward);
    f("filterPanel", &SocialFriendsAll::_filterPanel);
    f.Method("OnConnected", &SocialFriendsAll::OnConnected);
}
