#pragma once
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

/// Keeps the player's VIP status, which grows with the money spent.
// TODO: VIP status: its points, levels and benefits.
class VipManager final : public Representative<VipManager>, public IManager {
public:
    Routine Load(GameState) override {
        Initialize(this);
        co_return;
    }
};
