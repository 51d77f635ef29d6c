#pragma once
#include "engine/core/ref.h"

class PlayerProfilesService;
class SocialDataUserSave;
struct SentFriendsRequest;

/// Forgets friend requests that nobody has answered in time, so that the player may ask again.
class SentRequestAutoCancel : public Watched {
public:
    SentRequestAutoCancel(SocialDataUserSave& save, PlayerProfilesService& profiles)
        : _save(save), _profiles(profiles) {}

    /// Starts the timers that cancel the friend requests in the save.
    void Initialize();
    void SetTimerForFriendRequest(const SentFriendsRequest& friendsRequest);

private:
    void CancelFriendsRequest(const SentFriendsRequest& friendsRequest);

    SocialDataUserSave& _save;
    PlayerProfilesService& _profiles;
};
