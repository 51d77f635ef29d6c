#pragma once
#include "engine/core/ref.h"

class SocialDataUserSave;
struct SentFriendsRequest;

/// Forgets requests that nobody has answered in time, so that the player may ask again.
class SentRequestAutoCancel : public Watched {
public:
    explicit SentRequestAutoCancel(SocialDataUserSave& save) : _save(save) {}

    /// Sets the timers of all requests in the save.
    void Initialize();
    void SetTimerForFriendRequest(const SentFriendsRequest& friendsRequest);

private:
    void CancelFriendsRequest(const SentFriendsRequest& friendsRequest);

    SocialDataUserSave& _save;
};
