#pragma once
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

/// Hands out what the game's makers have sent the player.
class AdminRewardManager final : public Representative<AdminRewardManager>, public IManager {
public:
    Routine Load(GameState) override {
        Initialize(this);
        co_return;
    }
};
