/*
 * Drives the facility windows through scripted taps on a running game, then checks what they leave
 * behind or how they cope with unusual data. One test compares subscriber counts before and after
 * a repeated tour of the windows. Two others edit the design data in place before they open a
 * window, and the last changes the screen's size under an open one. Buildings are named in the
 * scripts by their id on the map, such as 78 and 79.
 */
#include <gtest/gtest.h>

#include "economy/events/event_listener.h"
#include "economy/locale/locale_manager.h"
#include "economy/stock/stock_manager.h"
#include "engine/app/sight.h"
#include "engine/ui/canvases.h"
#include "engine/ui/rect_transform.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/design_data.h"
#include "gamedata/economy/crafting_data_model.h"
#include "gamedata/economy/material_data_model.h"
#include "gamedata/units/levelled_kinds.h"
#include "server/time/timer.h"
#include "support/game_test.h"
#include "units/unit_base.h"
#include "units/units_manager.h"

namespace {

class FacilityWindowsTest : public GameTest {
protected:
    /// Of the events that windows listen to.
    static std::vector<int> Subscriptions() {
        // The order of the four counts has no meaning of its own, but it must stay the same, as
        // two such lists are compared whole.
        return {Timer::OnTick().SubscriberCount(), StockManager::Transaction().OnMaterialChange().SubscriberCount(),
                EventListener::DataUpdate().SubscriberCount(), LocaleManager::OnChangedLanguage().SubscriberCount()};
    }
};

TEST_F(FacilityWindowsTest, OpeningThemAgainAddsNoSubscription) {
    frameSeconds = 0.1;
    Play("do gifts quiet ; do give 9 5 57 1 ; do upgrade 79");
    // One round goes through both generations of the unit window for both buildings, then the
    // stock. Each window must be gone before the next step, or a later click could land on it.
    const auto lookAround = [this] {
        Play("do click 78 ; wait 1.1 ; tap improve ; wait 0.4 ; tap start ; wait 0.7 ; tap cancel ; wait 0.4");
        Play("do close UnitInteractionV3Window ; wait gone UnitInteractionV3Window");
        Play("do click 79 ; wait 1.1 ; do close UnitInteractionV3Window ; wait gone UnitInteractionV3Window");
        Play("do older-window 78 ; wait 0.3 ; do close UnitInteractionV2Window ; wait gone UnitInteractionV2Window");
        Play("do older-window 79 ; wait 0.3 ; do close UnitInteractionV2Window ; wait gone UnitInteractionV2Window");
        Play("do open StockV3Window ; wait 0.6 ; tap StockV3Window/buildingsTab");
        Play("tap MainDashboard/cross ; wait gone StockV3Window ; wait 1");
    };
    // The first round comes before the count, so that whatever a window subscribes to once, when
    // it is first made, is part of the baseline. After that a second round must leave each number
    // as it was.
    lookAround();
    const std::vector<int> before = Subscriptions();
    lookAround();
    EXPECT_EQ(Subscriptions(), before);
}

TEST_F(FacilityWindowsTest, ARecipeMaterialOrPictureThatIsMissingLeavesTheOtherCardsWorking) {
    constexpr int Woodcutter = 81, Logs = 9, NoRecipe = 99999, NoMaterial = 99998;
    // The const_cast reaches the very objects that the lookups return, so the edits have to come
    // before the click that opens the window.
    auto& kind = const_cast<BuildingAdminItem&>(*PointerHelper::LoadData<BuildingDataModel>(Woodcutter));
    kind.Levels.front().CraftIds.push_back(NoRecipe);
    const_cast<CraftingDataItem*>(PointerHelper::LoadData<CraftingDataModel>(2))->Formula.push_back({NoMaterial, 1});
    const_cast<MaterialDataItem*>(AdminDataHelper::GetMaterialData(Logs))->Preview = "no_such_picture";
    // Each of the three gaps is expected to be reported as an error that contains this text.
    AllowError("99999");
    AllowError("99998");
    AllowError("no_such_picture");

    // Dragging a sound recipe's card to the middle of the screen must still start the craft, which
    // shows that the bad entries did not stop the rest of the window.
    Play("do click 78 ; wait 1.1 ; drag recipe1 640 360 0.3 ; expect-get process 78 /state Crafting");
}

TEST_F(FacilityWindowsTest, ALevelThatCostsNothingStartsAtOneTap) {
    // This is the id of one building on the map, as ById takes it, and not the sid of its kind.
    constexpr int Warehouse = 79;
    const AdminUnitController& design = *UnitsManager::GetSingle.ById(Warehouse)->UnitAdminData;
    // With the cost list empty there is nothing to buy first, so the single tap on start below has
    // to bring the state to Upgrade.
    const_cast<UnitLevelItem*>(design.Level(1))->Cost.clear();
    Play("do gifts quiet ; do click 79 ; wait 1.2 ; tap improve ; wait 0.5 ; tap start");
    Play("expect-get process 79 /state Upgrade");
}

TEST_F(FacilityWindowsTest, TheBanksPagesAreAsWideAsAWindowThatHasChangedItsSize) {
    Play("do gifts quiet ; do bank 5 ; wait 1");
    // The bank is already open when the size changes, once to 4:3 and once to the wider 20:9, so
    // its pages have to follow and not keep the width they were opened with.
    for (const Int2 size : {Int2(1024, 768), Int2(1600, 720)}) {
        Canvases::Get().SetScreen(size);
        Wait(0.1);
        const Rect page = RectTransform::Of(*Sight::Find("BankV2Window/bucks"))->WorldBounds();
        // The canvas has its origin in the middle, so a page of full width reaches from minus half
        // to plus half: 1920 units would give -960 and 960.
        const float side = Canvases::Get().UnitSize().x / 2;
        EXPECT_NEAR(page.Min.x, -side, 1);
        EXPECT_NEAR(page.Max.x, side, 1);
    }
}

}  // namespace
