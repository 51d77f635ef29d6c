#pragma once
#include <vector>

#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"
#include "gamedata/pairs.h"

struct OrderRequire {
    int Id = 0;  // of the line in the design data from which it was drawn
    ScriptableIntInt Requires;
};
/// What one citizen asks for.
struct ActiveOrder {
    std::vector<OrderRequire> Requires;
};

/// What the order table's window and bubble ask of it.
struct OrdersTableMediator {
    /// Enough orders were delivered for the next reward.
    bool IsCanGetReward() const { return HasReward; }
    bool HasReward = false;
};

/// Keeps the orders that citizens place and the player delivers. So far only drives place them.
// TODO: order table: make, keep and pay orders.
class OrderTableManager final : public Representative<OrderTableManager>, public IManager {
public:
    /// False until the first world's units stand.
    static bool Exists() { return Instance(); }
    static std::vector<ActiveOrder>& ActiveOrders() { return Instance()->_activeOrders; }
    static OrdersTableMediator& Mediator() { return Instance()->_mediator; }

    Routine Load(GameState) override {
        Initialize(this);
        co_return;
    }

private:
    std::vector<ActiveOrder> _activeOrders;
    OrdersTableMediator _mediator;
};
