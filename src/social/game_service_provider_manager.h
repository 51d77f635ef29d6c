#pragma once
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

/// Signs the player in with the device's game service and reports achievements there.
// TODO: game service: signing in; `StartListenAchievements` creates the `AchievementEventListener`.
class GameServiceProviderManager final : public Representative<GameServiceProviderManager>, public IManager {
public:
    Routine Load(GameState) override {
        Initialize(this);
        co_return;
    }
};
