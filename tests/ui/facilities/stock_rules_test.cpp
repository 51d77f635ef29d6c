/*
 * Checks the rules of buying and storing: what a purchase reports to its caller, what a failed
 * payment leaves untouched, and what the stock and port lists show. Some tests tap through the
 * real windows, while others call the services directly. Each one first sets the stock with a
 * script of sid and count pairs, so the expected numbers follow from that line.
 */
#include "economy/stock/stock_manager.h"
#include "support/game_test.h"
#include "ui/facilities/purchase/purchasing_window.h"
#include "ui/facilities/stock/materials/material_stock_section_service.h"
#include "ui/facilities/stock/units/unit_stock_section_service.h"
#include "ui/framework/windows/window_manager.h"
#include "units/units_manager.h"

namespace {

class StockRulesTest : public GameTest {
protected:
    /// Opens the purchasing window, and notes what its caller hears.
    void Offer(std::vector<ScriptableIntInt> requirements) {
        // Emptied first, so that each offer is judged by its own callbacks and not by those of the
        // last one.
        heard.clear();
        PurchasingWindow::Params request;
        request.Requirements = std::move(requirements);
        request.OnCompleted = [this] { heard += "completed "; };
        request.OnPurchaseSingle = [this] { heard += "single "; };
        request.OnCanceled = [this] { heard += "canceled "; };
        WindowManager::AddUnique<PurchasingWindow>(WindowPriority::OverOtherWindows, std::move(request));
        Wait(0.7);
    }
    // The callbacks append their words in the order they come, each with a space after it, so one
    // comparison covers both order and number.
    std::string heard;
};

TEST_F(StockRulesTest, ARequestIsCompletedOrCanceledOrRefusedButOnlyOneOfThem) {
    // Pairs of sid and count: 100 of sid 5, which is Bucks, and none of 9 or 101.
    Play("do have 5 100 9 0 101 0");
    Offer({{9, 10}, {101, 10}});
    // Buy is tapped twice in a row for each of the two materials, yet one single and one completed
    // are heard, so the extra taps buy and report nothing.
    Play("tap buy ; tap buy ; wait 0.5 ; tap buy ; tap buy ; wait gone PurchasingWindow");
    EXPECT_EQ(heard, "single completed ");

    Offer({{9, 20}});
    Play("tap PurchasingWindow/cancel ; wait gone PurchasingWindow");
    EXPECT_EQ(heard, "canceled ");

    // A request that asks for Bucks among other things is turned down whole: no window opens, and
    // no callback is heard, not even the cancel.
    Offer({{StockManager::Bucks, 1}, {9, 20}});
    EXPECT_FALSE(WindowManager::IsWindowOpen<PurchasingWindow>());
    EXPECT_EQ(heard, "");
}

TEST_F(StockRulesTest, NothingIsGivenForAPaymentThatFails) {
    Play("do have 5 9 9 0");
    PurchasingService::ExternalParams request;
    request.Requirements = {{9, 42}};
    PurchasingService service;
    // The service gets the request here, which has to come before the purchase of one of its
    // materials.
    service.GetParams(request);
    service.PurchaseSingle(9);
    EXPECT_EQ(StockManager::Data().Count(9), 0);

    // The same 9 Bucks are too few for a new cell as well. The number of cells and the Bucks must
    // both be unchanged after the refusal.
    const int cells = StockManager::Data().CountAvailableCells();
    EXPECT_FALSE(UnitStockSectionService::UnlockCell());
    EXPECT_EQ(StockManager::Data().CountAvailableCells(), cells);
    EXPECT_EQ(StockManager::Data().Count(StockManager::Bucks), 9);
}

TEST_F(StockRulesTest, AStoredBuildingOfAnUnknownKindIsSkippedAndKept) {
    constexpr int Unknown = 987654, Pavilion = 602;
    AllowError("Not found common game data");
    // Put straight into the stock, so that the window opened next has to build its list with the
    // unknown kind among the entries.
    UnitsManager::PushToStock(UnitData(Unknown));
    Play("do give 602 1 ; do open-stock-at 602 ; wait 0.6 ; tap MainDashboard/cross ; wait gone StockV3Window");
    EXPECT_EQ(UnitStockSectionService::GetParams(false, 0).back().DefaultParams->Sid, Pavilion);
    EXPECT_TRUE(UnitsManager::ContainsInStockBySid(Unknown));
}

TEST_F(StockRulesTest, ThePortListsOnlyWhatShipsCarry) {
    // Sids 4 and 130 are in stock and must still be left out, while 9 is the one expected first,
    // with its 35 pieces.
    Play("do have 4 20 9 35 101 0 130 1");
    int chosen = 0;
    const MaterialList list = MaterialPortSectionService().GetParams([&](int sid) { chosen = sid; });
    for (const MaterialStockItem::Params& entry : list)
        EXPECT_TRUE(entry.Sid != 4 && entry.Sid != 101 && entry.Sid != 130) << entry.Sid;
    // An assertion that ends the test, since front() on an empty list below would be undefined.
    ASSERT_FALSE(list.empty());
    EXPECT_EQ(list.front().Count, "35/100");
    // A click passes the entry's own sid to the callback that was given to GetParams.
    list.front().OnClickAction();
    EXPECT_EQ(chosen, 9);
}

}  // namespace
