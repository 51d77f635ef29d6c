#pragma once
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

/// Lets characters with a story walk through the city.
// TODO: smart invaders: their stories and their walks.
class SmartInvaderManager final : public Representative<SmartInvaderManager>, public IManager {
public:
    Routine Load(GameState) override {
        Initialize(this);
        co_return;
    }
};
