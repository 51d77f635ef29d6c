#pragma once
#include <functional>
#include <memory>

#include "economy/events/achievement_event_listener.h"
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"
#include "server/identity/authentification_manager.h"

/// Signs the player in with the device's game service and reports achievements there. If the account has a city on the
/// game server, signing in brings that city.
class GameServiceProviderManager final : public Representative<GameServiceProviderManager>, public IManager {
public:
    using Callback = std::function<void()>;

    static bool ServiceIsAvailable();
    static bool IsConnected();
    /// Asks the player to sign in. `callback` runs after the login at the game server, or at once if signing in fails.
    static void SignIn(Callback callback = {});
    /// Signs the player out. `callback` runs only when somebody was signed in.
    static void SignOut(const Callback& callback = {});
    /// Shows the player's achievements, or asks them to sign in first.
    static void ShowAchievements();

    Routine Load(GameState state) override;

private:
    Routine Init();
    static void SaveGameServiceId();
    void StartListenAchievements();
    void ReportEarnedAchievements();
    void OnSignedIn(Callback callback);
    Routine OnConnected(ShouldSerializeSocial service, Callback callback);

    std::unique_ptr<AchievementEventListener> _achievementEventListener;
};
