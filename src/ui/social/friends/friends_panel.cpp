/*
 * Opens the linked tab and starts the sync of messages when the group is chosen, and gives the
 * group's toggle its title, with the number of received requests as its notifications.
 */
#include "ui/social/friends/friends_panel.h"

#include "foundation/lookups/texts.h"
#include "social/social_data_manager.h"
#include "ui/social/friends/sync_messages_indicator.h"

void FriendsPanel::Initialize() {
    _linkedTabItemToggle->ChangeTab();
    _syncMessagesIndicator->StartSync();
}

TabItemToggle::Params FriendsPanel::GetTabItemToggleData() const {
    return {.Title = PointerHelper::LoadLocale("flash:1555946874"),
            .Notifications = SocialDataManager::PlayerProfiles().ReceivedRequestsCount()};
}

void FriendsPanel::Describe(Fields<FriendsPanel>& f) {
    f.Base<TabItemPanel>();
    f("syncMessagesIndicator", &FriendsPanel::_syncMessagesIndicator);
}
