/*
 * Checks two rules behind the building panels: how much shorter a recipe's time is shown, and
 * which panels a building offers. The second test puts live buildings through a table of levels
 * and states, asks the unit service for its parameters and compares the answer with the table.
 * Kind, level and state are the inputs that a case varies.
 */
#include "support/game_test.h"
#include "ui/facilities/building/rules/craft_service.h"
#include "ui/facilities/building/rules/unit_service.h"
#include "units/units_manager.h"

namespace {

TEST(RecipeTime, IsShownAQuarterShorterAtTheTopLevel) {
    // Three quarters of 50, 30 and 10 are 37.5, 22.5 and 7.5, so a half goes to the even
    // neighbour: 38, 22 and 8.
    for (const auto& [plain, shown] : {std::pair{600, 450}, {50, 38}, {30, 22}, {10, 8}})
        EXPECT_EQ(UnitInteractionV3CraftService::BoostCraftAtLastLevel(plain), shown) << plain;
}

using BuildingPanelsTest = GameTest;

TEST_F(BuildingPanelsTest, FollowFromFamilyLevelAndState) {
    using enum ActionState;
    using Start = ActivePanelFromStart;
    constexpr int Woodcutter = 81, Field = 392, Cottage = 57, Petrol = 308, Market = 310, Hall = 302, Warehouse = 321;
    // The start need not be among the panels offered: a Market that is crafting offers the upgrade
    // alone and still starts from Info.
    constexpr struct {
        int sid, level;
        ActionState state;
        std::string_view panels;  // craft, info, upgrade
        Start start;
    } Cases[] = {
        {Woodcutter, 0, SimpleStage, "--u", Start::Upgrade}, {Woodcutter, 1, SimpleStage, "c-u", Start::Crafting},
        {Woodcutter, 1, Upgrade, "--u", Start::Upgrade},     {Field, 1, Crafting, "c--", Start::Crafting},
        {Cottage, 1, Crafting, "-iu", Start::Info},          {Petrol, 3, Crafting, "-i-", Start::Info},
        {Market, 1, SimpleStage, "-iu", Start::Info},        {Market, 1, Crafting, "--u", Start::Info},
        {Hall, 1, SimpleStage, "--u", Start::Upgrade},       {Hall, 3, SimpleStage, "---", Start::Default},
        {Warehouse, 1, SimpleStage, "-iu", Start::Info}};
    // The loop dereferences what BySid finds, so a Cottage and a Market have to stand on the map
    // first.
    Play("do build 57 ; do build 310");
    for (const auto& c : Cases) {
        UnitBase& unit = *UnitsManager::GetSingle.BySid(c.sid);
        // Cases of one kind share one live building, so each sets both level and state and
        // inherits nothing from the case before.
        unit.UnitData.SetLevel(c.level);
        unit.UnitData.SetActionState(c.state);
        const auto params = UnitInteractionV3UnitService::GetParams(unit);
        const std::string panels{params.IsNeedCraft ? 'c' : '-', params.IsNeedInfo ? 'i' : '-',
                                 params.IsNeedUpgrade ? 'u' : '-'};
        EXPECT_EQ(panels, c.panels) << c.sid << " at level " << c.level;
        EXPECT_EQ(params.FromStart, c.start) << c.sid << " at level " << c.level;
    }
}

}  // namespace
