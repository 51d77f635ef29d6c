/*
 * Registers the visit windows together with the panel and reward row inside them.
 */
#include "ui/visits/visits_start.h"

#include "ui/visits/guest_friend_window.h"
#include "ui/visits/guest_reward_window.h"

void StartVisitWindows() {
    ComponentTypes::Get().Register<GuestFriendWindow, GuestFriendPanel, GuestRewardWindow, GuestRewardItem>();
}
