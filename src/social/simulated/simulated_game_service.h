#pragma once
#include <vector>

#include "foundation/scene/singletons.h"
#include "social/accounts/game_service.h"
#include "social/simulated/simulated_login.h"

/// A game service that reaches no network. Starts at once, and keeps each account's achievements on the device.
class SimulatedGameService : public MonoSingleton<SimulatedGameService>, public IGameService {
public:
    SimulatedLogin Login{"SimulatedGameService_Device", "simulated:game_service"};
    /// The achievements that the signed-in account has unlocked.
    std::vector<std::string> Unlocked() const;

    bool IsAvailable() const override { return true; }
    void ManagedInit() override { _isInitialized = true; }
    bool IsInitialized() const override { return _isInitialized; }
    void SignIn(std::function<void(bool)> done) override { Start(Ask(std::move(done))); }
    void SignOut() override { Login.SignOut(); }
    std::string LocalUserId() const override;
    void ShowAchievements() override;

    /// Unlocks an achievement. `done` gets false when it was unlocked before.
    void Unlock(const std::string& achievementName, Done done) override;
    void ReportProgress(const std::string& achievementName, double progress, Done done) override;

private:
    Routine Ask(std::function<void(bool)> done);
    std::string BookKey() const;

    bool _isInitialized = false;
};
