#pragma once
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

/// Knows for each running trial which group of players this one belongs to.
// TODO: A/B tests: assign and keep the player's groups.
class AbTestManager final : public Representative<AbTestManager>, public IManager {
public:
    Routine Load(GameState) override {
        Initialize(this);
        co_return;
    }
};
