/*
 * Builds a house in a running game and asks the older window service for its parameters twice,
 * before and after the house's capacity is set to the number of payments. The same service and
 * house are used both times, so the different answers come from the state of the house alone.
 */
#include "legacy/unit_interaction_v2/older_rules.h"

#include "support/game_test.h"
#include "units/units_manager.h"

namespace {

using OlderBuildingWindowTest = GameTest;

/// The window has no info tab while such a house works, so no drive sees these.
TEST_F(OlderBuildingWindowTest, ABookersHouseTellsItsPaymentsAndThenItsHappiness) {
    constexpr int Bookshop = 312, Payments = 3;
    // The house has to stand before BySid is asked for it, because the result is dereferenced at
    // once.
    Play("do build 312");
    UnitBase& house = *UnitsManager::GetSingle.BySid(Bookshop);
    UnitInteractionV3InfoService service;
    service.SetUnitBase(&house);

    const auto paying = UnitInteractionV2InfoService::GetParams(service);
    ASSERT_TRUE(paying.TimeIncomeParams && paying.TimeParams);
    EXPECT_EQ(paying.TimeIncomeParams->Items.front().Amount, 20);
    EXPECT_EQ(paying.TimeParams->TickTimeTextParams->ProcessTime, 86400);
    EXPECT_FALSE(paying.SimpleIncomeParams);

    house.UnitData.SetCapacity(Payments);
    const auto paid = UnitInteractionV2InfoService::GetParams(service);
    EXPECT_FALSE(paid.TimeIncomeParams);
    ASSERT_TRUE(paid.SimpleIncomeParams);
    EXPECT_EQ(paid.SimpleIncomeParams->Amount, "25");
    EXPECT_NE(paid.Title, paying.Title);
}

}  // namespace
