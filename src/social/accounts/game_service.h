#pragma once
#include "economy/events/achievement_event_listener.h"

/// What `GameServiceProviderManager` needs of the device's game service.
class IGameService : public IAchievementService {
public:
    virtual bool IsAvailable() const = 0;
    /// Starts the game service without asking the player, and signs in the last account if there is one.
    virtual void ManagedInit() = 0;
    virtual bool IsInitialized() const = 0;

    /// Asks the player to sign in. `done` runs once, or never.
    virtual void SignIn(std::function<void(bool isSignedIn)> done) = 0;
    virtual void SignOut() = 0;
    /// The id of the signed-in player, empty while there is none.
    virtual std::string LocalUserId() const = 0;
    virtual void ShowAchievements() = 0;
};
