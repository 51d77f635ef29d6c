#pragma once
#include "activities/orders/orders_table_mediator.h"
#include "foundation/lifecycle/manager.h"
#include "save/savable.h"

/// Keeps the orders that the citizens of a world place at its post office.
class OrderTableManager final : public SingleSavableRepresentative<OrderTableManager, OrderTableSaveData>,
                                public IManager {
public:
    /// True when `Mediator` can be called: once the buildings of the first world have been loaded.
    static bool Exists() { return Instance(); }
    static OrdersTableMediator& Mediator() { return Instance()->_mediator; }

    Routine Load(GameState state) override {
        Initialize(this);
        if (state != GameState::LoadFriendWorld) _mediator.Initialize(SaveContainer);
        co_return;
    }
    void Unload(GameState) override { _mediator.Unload(); }

private:
    OrdersTableMediator _mediator;
};
