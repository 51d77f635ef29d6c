#pragma once
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

/// Knows what the building shop sells, and what is still locked.
// TODO: shop: its items, their order and their locks.
class ShopManager final : public Representative<ShopManager>, public IManager {
public:
    Routine Load(GameState) override {
        Initialize(this);
        co_return;
    }
};
