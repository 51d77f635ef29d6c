#include "social/social_start.h"

#include "social/guest_friend_window.h"

void StartSocial() {
    ComponentTypes& types = ComponentTypes::Get();
    types.Register<GuestFriendWindow>();
}
