#include "social/friends/sent_request_auto_cancel.h"

#include "server/time/timer.h"
#include "server/time/unix_time.h"
#include "social/friends/social_data_user_save.h"
#include "social/player_profiles_service.h"

void SentRequestAutoCancel::Initialize() {
    for (const SentFriendsRequest& request : std::vector(_save.SentFriendsRequestIds))
        SetTimerForFriendRequest(request);
}

void SentRequestAutoCancel::SetTimerForFriendRequest(const SentFriendsRequest& friendsRequest) {
    const double wait = double(friendsRequest.Time) - double(UnixTime::NowTime());
    if (wait < 2) return CancelFriendsRequest(friendsRequest);
    // The timer keeps a copy of the request, because every load reads the record anew.
    const auto cancel = [this, friendsRequest] { CancelFriendsRequest(friendsRequest); };
    Timer::StartTimer(this, cancel, float(wait), 0);
}

void SentRequestAutoCancel::CancelFriendsRequest(const SentFriendsRequest& friendsRequest) {
    if (std::erase(_save.SentFriendsRequestIds, friendsRequest) == 0) return;
    _save.SetDirty();
    _profiles.FriendsCountChange.Raise();  // for an open list that still shows the player as invited
}
