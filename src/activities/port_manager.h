#pragma once
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

/// Loads ships with goods and sends them to the player's other worlds.
// TODO: port: vehicles, their boxes and their journeys.
class PortManager final : public Representative<PortManager>, public IManager {
public:
    Routine Load(GameState) override {
        Initialize(this);
        co_return;
    }
};
