/*
 * Makes the component types of the order windows known, and gives test scripts one question and
 * two actions on the order table. The question builds its JSON from the mediator's present state.
 * Both actions edit the save data through one helper, which marks it dirty and raises the change
 * event after the edit.
 */
#include "ui/facilities/orders/orders_start.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "activities/order_table_manager.h"
#include "engine/app/operations.h"
#include "ui/facilities/orders/order_cell.h"
#include "ui/facilities/orders/order_table_grid_panel.h"
#include "ui/facilities/orders/order_table_reward_panel.h"
#include "ui/facilities/orders/order_table_window.h"

namespace {

// Goods are keyed by their id as text, because JSON object keys are strings: 5 pieces of good 12
// become {"12": 5}. The waiting time is looked up by the order's number, not by its place in the
// list.
Json SeenOfOrders() {
    const OrdersTableMediator& table = OrderTableManager::Mediator();
    Json orders = Json::array();
    for (const ActiveOrder& order : table.ActiveOrders()) {
        Json needs = Json::object();
        for (const auto& [sid, amount] : order.Needed()) needs[std::to_string(sid)] = amount;
        orders.push_back({{"needs", needs},
                          {"coins", order.CoinReward},
                          {"experience", order.ExpirienceReward},
                          {"client", order.ClientId},
                          {"wait", table.SecondsLeft(order.Number)}});
    }
    return {{"count", orders.size()}, {"steps", table.Steps()}, {"taken", table.ReceivedRewards()}, {"orders", orders}};
}

// Throws before `change` runs if there is no save data. If `change` itself throws, the data is not
// marked dirty and no event is raised.
void ChangeOrderTable(const std::function<void(OrderTableSaveData&)>& change) {
    OrdersTableMediator& table = OrderTableManager::Mediator();
    if (!table.SaveData()) throw std::runtime_error("this world has no order table");
    change(*table.SaveData());
    table.SaveData()->SetDirty();
    table.OnChanged.Raise();
}

/// Moves the oldest order to the end of the table, and makes it ask for the given goods and pay 100 coins and 10
/// experience.
void RewriteOrder(const Words& words) {
    ChangeOrderTable([&](OrderTableSaveData& table) {
        if (table.ActiveOrders.empty()) throw std::runtime_error("there is no order");
        // Turns A, B, C into B, C, A, so that back() is the order that was first; repeated calls
        // thus rewrite the orders in turn. A single order stays where it is.
        std::ranges::rotate(table.ActiveOrders, table.ActiveOrders.begin() + 1);
        ActiveOrder& order = table.ActiveOrders.back();
        // Client and number survive; members not named here fall back to their defaults, which
        // drops the old goods before the new ones are added.
        order = {.CoinReward = 100, .ExpirienceReward = 10, .ClientId = order.ClientId, .Number = order.Number};
        const auto& lines = OrderTableManager::Mediator().OriginData()->Requires;
        for (const auto& [sid, count] : words.Pairs()) {
            const auto line = std::ranges::find(lines, sid, &OrdersDataItem::Require::Sid);
            // A good that the table's data does not list is still accepted, with 0 as its line id.
            order.Requires.push_back({line == lines.end() ? 0 : line->Id, {sid, count}});
        }
    });
}

// Overwrites the counter instead of adding to it: `order-steps 3` leaves 3, whatever stood there
// before.
void SetOrderSteps(const Words& words) {
    ChangeOrderTable([&](OrderTableSaveData& table) { table.StepsToReward = words.Int(0); });
}

}  // namespace

void StartOrders() {
    ComponentTypes& types = ComponentTypes::Get();
    types.Register<OrderTableWindow>();
    types.Register<OrderTableGridPanel>();
    types.Register<OrderTableRewardPanel>();
    types.Register<OrderTableRewardIcon>();
    types.Register<OrderCell>();

    Operations& operations = Operations::Get();
    operations.AddQuestion("orders", SeenOfOrders);
    operations.AddAction("order SID COUNT...", RewriteOrder);
    operations.AddAction("order-steps COUNT", SetOrderSteps);
}
