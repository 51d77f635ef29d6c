#pragma once
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

/// Knows the ports of all worlds. So far only drives say how many there are.
struct PortService {
    /// Goods have somewhere to go.
    bool IsFullyFunctional() const { return AvailablePorts > 1; }
    int AvailablePorts = 0;
};

/// Loads ships with goods and sends them to the player's other worlds.
// TODO: port: vehicles, their boxes and their journeys.
class PortManager final : public Representative<PortManager>, public IManager {
public:
    static PortService& Service() { return Instance()->_service; }

    Routine Load(GameState) override {
        Initialize(this);
        co_return;
    }

private:
    PortService _service;
};
