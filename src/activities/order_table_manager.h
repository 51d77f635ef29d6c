#pragma once
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

/// Keeps the orders that citizens place and the player delivers.
// TODO: order table: make, keep and pay orders.
class OrderTableManager final : public Representative<OrderTableManager>, public IManager {
public:
    Routine Load(GameState) override {
        Initialize(this);
        co_return;
    }
};
