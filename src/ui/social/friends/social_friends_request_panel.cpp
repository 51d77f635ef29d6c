#include "ui/social/friends/social_friends_request_panel.h"

#include "foundation/lookups/texts.h"
#include "social/social_data_manager.h"
#include "ui/social/tabs/tab_panel.h"

SocialFriendsItemScroll::Params SocialFriendsRequestPanel::GetParams() {
    // Takes players off the list as soon as their request is answered: the service announces new requests and new
    // friends, but no refusals.
    const auto answered = [remove = RemoveItemAction(),
                           tabs = Ref<TabPanel>(GetObject().GetAbove<TabPanel>())](const std::string& id) {
        remove(id);
        if (tabs) tabs->RefreshTabButtons();
    };
    SocialFriendsItemScroll::Params list{PointerHelper::LoadLocale("friends:requests")};
    for (const PlayerProfile* profile : SocialDataManager::PlayerProfiles().PlayerProfileByReceivedRequests()) {
        SocialFriendsItem::Params& card = list.ItemDatas.emplace_back(CardOf(*profile));
        card.VisibleButtonsConfig = {.IsCanAcceptFriendRequest = true, .IsCanDeclineFriendRequest = true};
        card.AcceptFriendRequest = card.DeclineFriendRequest = answered;
    }
    return list;
}

Event<>* SocialFriendsRequestPanel::ListChanged() const {
    return &SocialDataManager::PlayerProfiles().ReceivedInviteCountChanged;
}

void SocialFriendsRequestPanel::OnItemCountChange() {
    _search->GetObject().SetActive(IsFilterUseful());
    _scrollContentEmpty->GetObject().SetActive(_scroll->IsEmpty());
}

TabItemToggle::Params SocialFriendsRequestPanel::GetTabItemToggleData() const {
    return {.Title = PointerHelper::LoadLocale("flash:1592468851"),
            .Notifications = SocialDataManager::PlayerProfiles().ReceivedRequestsCount()};
}
