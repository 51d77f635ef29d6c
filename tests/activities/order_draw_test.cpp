#include "activities/orders/order_draw.h"

#include <gtest/gtest.h>

#include <map>
#include <set>

#include "activities/order_table_manager.h"
#include "economy/stock/stock_manager.h"
#include "engine/core/random.h"
#include "gamedata/economy/material_data_model.h"
#include "support/game_test.h"

namespace {

class OrderDrawTest : public testing::Test {
protected:
    OrderDrawTest() {
        design.OrderCount = {3, 4, 5, 6, 8, 10, 12};
        design.Requires = {{1, 101, 1, 60, 1, {8, 13}},
                           {2, 102, 2, 120, 1, {5, 8}},
                           {3, 103, 10, 0, 2, {5, 5}},
                           {4, 104, 12, 0, 2, {5, 5}}};
        design.Clients = {{1, "", ""}, {2, "", ""}};
        material.FirstCost.Count = 10;
        material.Expirience.Value = 0.5f;
    }
    OrderDraw At(int level) {
        return OrderDraw(
            design, level, [this](int) { return &material; }, chance);
    }

    OrdersDataItem design;
    MaterialDataItem material;
    RandomSource chance;
};

TEST_F(OrderDrawTest, TheTableGrowsWithTheLevel) {
    for (const auto& [level, count] : std::map<int, int>{{2, 0}, {3, 3}, {4, 4}, {7, 6}, {11, 8}, {12, 9}, {99, 9}})
        EXPECT_EQ(At(level).MaxForCurrentLevel(), count) << level;
}

TEST_F(OrderDrawTest, RollsAndWeights) {
    for (const auto& [roll, count] : std::map<int, int>{{0, 1}, {50, 1}, {51, 2}, {85, 2}, {86, 3}, {99, 3}})
        EXPECT_EQ(OrderDraw::RequireCountOf(roll), count) << roll;
    EXPECT_EQ(OrderDraw::GetRequireWeight(12, 10), 0);
    EXPECT_NEAR(OrderDraw::GetRequireWeight(12, 11), 0.24, 0.005);
    EXPECT_NEAR(OrderDraw::GetRequireWeight(12, 24), 0.59, 0.005);
}

TEST_F(OrderDrawTest, OrdersAskForOneGroupAndPayForIt) {
    std::set<std::vector<std::pair<int, int>>> seen;
    for (int i = 0; i < 300; ++i) {
        const ActiveOrder order = At(10).ActivateOrder({{.ClientId = 1}}).value();
        std::vector<std::pair<int, int>> needs;
        int goods = 0;
        for (const auto& [sid, amount] : order.Needed()) needs.emplace_back(sid, amount), goods += amount;
        seen.insert(needs);
        EXPECT_EQ(order.ClientId, 2);
        EXPECT_EQ(order.CoinReward % 5, 0);
        EXPECT_NEAR(order.CoinReward, goods * 11.25, goods * 0.25 + 4);
        EXPECT_EQ(order.ExpirienceReward, int(goods * 0.625));
    }
    const decltype(seen) possible{{{101, 10}}, {{102, 5}}, {{103, 5}}, {{101, 10}, {102, 5}}, {{102, 5}, {101, 10}}};
    EXPECT_EQ(seen, possible);
}

TEST_F(OrderDrawTest, NoOrderWithoutGoodsOrClients) {
    const ActiveOrder both{.Requires = {{1, {101, 10}}, {2, {102, 5}}}};
    EXPECT_TRUE(At(3).ActivateOrder({both}));
    EXPECT_FALSE(At(3).ActivateOrder({both, both}));
    design.Clients.clear();
    EXPECT_FALSE(At(3).ActivateOrder({}));
}

TEST_F(OrderDrawTest, ASkipWaitsForTheKnownLines) {
    const ActiveOrder order{.Requires = {{1, {101, 10}}, {2, {102, 5}}, {77, {9, 5}}}};
    EXPECT_EQ(OrderDraw::CalculateSkipTime(design, order), 684);
}

class OrderTableTest : public GameTest {};

TEST_F(OrderTableTest, ADeliveryDrawsTheTableOnce) {
    Play("do gifts quiet ; do give 2 800 ; do recalculate-levels");
    OrdersTableMediator& table = OrderTableManager::Mediator();
    ASSERT_FALSE(table.ActiveOrders().empty());
    const ActiveOrder order = table.ActiveOrders().front();
    StockManager::Transaction().Add({.Materials = order.Needed(), .IsUnlimited = true});
    int changes = 0;
    const Subscription heard = table.OnChanged.Subscribe([&] { ++changes; });
    EXPECT_TRUE(table.DeliverOrder(order.Number));
    EXPECT_EQ(changes, 1);
    table.OnChanged.Unsubscribe(heard);
}

}  // namespace
