/*
 * Makes the building window's component types known to the engine and adds four script actions
 * that drive the window without a player. The actions find their unit by its map ID, except
 * `building-step`, which works on the window that is open already. Wrong requests throw, and the
 * search actions go through the same parameters that a "Find" button fills.
 */
#include "ui/facilities/building/building_start.h"

#include "engine/app/operations.h"
#include "progression/search_action_helper.h"
#include "ui/facilities/building/craft/craft_panel.h"
#include "ui/facilities/building/craft/craft_pointers.h"
#include "ui/facilities/building/frame_panels.h"
#include "ui/facilities/building/unit_interaction_v3_window.h"
#include "ui/facilities/building/upgrade/upgrade_cost_panel.h"
#include "ui/facilities/building/upgrade/upgrade_info_panel.h"
#include "ui/facilities/building/upgrade/upgrade_panel.h"
#include "ui/facilities/building/widgets/speed_up_button.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/framework/windows/window_manager_helper.h"
#include "units/units_start.h"

namespace {

// Raises the unit step by step until `Level()` reaches the wanted number. A unit at or above that
// level is left as it is: asking for 3 at level 5 does nothing.
void SetUnitLevel(const Words& words) {
    UnitBase& unit = UnitOnMap(words.Int(0));
    while (unit.UnitData.Level() < words.Int(1)) {
        // Checked again before each step, so levels gained before the throw remain.
        if (!unit.UpgradeActivity || !unit.UnitAdminData->IsCanUpgrade())
            throw std::runtime_error("it has no such level");
        if (unit.CraftingActivity) unit.CraftingActivity->Reset();
        // Completing comes before `GiveReady`, which hands over the finished upgrade. The loop
        // relies on this pair to raise `Level()`, since nothing else in it does.
        unit.UpgradeActivity->ImmediatelyCompleteProcess();
        unit.UpgradeActivity->GiveReady();
    }
}

// The recipe ID is matched against the cards' formula IDs. If no card has it, the craft panel
// falls back to the first card or to the running craft.
void SearchRecipe(const Words& words) {
    UnitInteractionParams params(UnitOnMap(words.Int(0)));
    params.SearchParams = {.PanelFromStart = ActivePanelFromStart::Crafting, .CraftFormulaId = words.Int(1)};
    WindowManagerHelper::OpenUnitInteraction(std::move(params));
}

void BuildingStep(const Words& words) {
    const auto process = words.Enum<BuildingTutorialProcess>(0);
    // A step acts on panels that are filled already, so the script has to open the window first.
    if (!WindowManager::IsWindowOpen<UnitInteractionV3Window>()) throw std::runtime_error("the window is closed");
    WindowManager::Get<UnitInteractionV3Window>()->SetTutorialState(BuildingStepForDrives(process));
}

}  // namespace

void StartBuildingWindow() {
    ComponentTypes& types = ComponentTypes::Get();
    types.Register<UnitInteractionV3Window, UnitInteractionV3TitlePanel, UnitInteractionV3InfoPanel>();
    types.Register<CloseBackButton, AimHandlerPanel, DragTutorialAnimation>();
    types.Register<SpeedUpButton, TimePanel, TimePanelWithAdButton>();
    types.Register<UnitInteractionV3UpgradePanel, UnitInteractionV3UpgradeInfoPanel,
                   UnitInteractionV3UpgradeCostPanel>();
    types.Register<BoostPanel, ProgressionIncomePanel, ProgressionMaterialItem, UnlockPanel, UnlockItem>();
    types.Register<ZoneSizePanel, ProfitPanel, LockedReasonPanel>();
    types.Register<UnlockedInfrastructurePanel, UnlockNewUnitsPanel, UnlockedUnit>();
    types.Register<UnitInteractionV3CraftPanel, UnitInteractionV3CraftChoosePanel, UnitInteractionV3CraftInfoPanel>();
    types.Register<UnitInteractionV3CraftProcessPanel, CraftSideBarItem, DragCraftSideBarItem>();
    types.Register<ArrowRotate, CraftSideBarPointer>();

    Operations& operations = Operations::Get();
    operations.AddAction("set-level ID LEVEL", SetUnitLevel);
    operations.AddAction("search-upgrade ID", [](const Words& words) {
        SearchActionHelper::OpenUnitInteractionWindowOnUpgradePanel(UnitOnMap(words.Int(0)));
    });
    operations.AddAction("search-recipe ID RECIPE", SearchRecipe);
    operations.AddAction("building-step STEP", BuildingStep);
}
