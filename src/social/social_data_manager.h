#pragma once
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"
#include "social/player_profiles_service.h"
#include "social/visit_friend_service.h"

/// Keeps the player's friends, their requests and the visits to their worlds.
// TODO: friends: their list, requests and profiles.
class SocialDataManager final : public Representative<SocialDataManager>, public IManager {
public:
    /// Null before the manager is there.
    static VisitFriendService* VisitFriend() { return Instance() ? &Instance()->_visitFriend : nullptr; }
    static PlayerProfilesService& PlayerProfiles() { return Instance()->_playerProfiles; }

    Routine Load(GameState) override {
        Initialize(this);
        co_return;
    }

private:
    VisitFriendService _visitFriend;
    PlayerProfilesService _playerProfiles;
};
