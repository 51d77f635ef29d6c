#pragma once
#include "economy/events/achievement_event_listener.h"

/// What `GameServiceProviderManager` needs of the device's game service.
class IGameService : public IAchievementService {
public:
    /// The device has it at all.
    virtual bool IsAvailable() const = 0;
    /// Comes up without a word, with the account of the last time if there is one.
    virtual void ManagedInit() = 0;
    virtual bool IsInitialized() const = 0;

    /// Asks the player. Answers once, or never.
    virtual void SignIn(std::function<void(bool isSignedIn)> done) = 0;
    virtual void SignOut() = 0;
    /// Empty while nobody is signed in.
    virtual std::string LocalUserId() const = 0;
    virtual void ShowAchievements() = 0;
};
