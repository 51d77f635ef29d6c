/*
 * Registers component types and two script commands for one building window. `older-window` opens
 * the window for a unit, and `older-step` then sets a tutorial state on it, so the window must be
 * open first.
 */
#include "legacy/legacy_start.h"

#include "engine/app/operations.h"
#include "legacy/unit_interaction_v2/side_panel.h"
#include "legacy/unit_interaction_v2/unit_interaction_v2_window.h"
#include "legacy/unit_interaction_v2/upgrade_panel.h"
#include "ui/framework/windows/window_manager.h"
#include "units/units_start.h"

namespace {

void OpenOlderWindow(const Words& words) {
    UnitInteractionParams params(UnitOnMap(words.Int(0)));
    // The recipe counts only after a tab: `78 Crafting 2` asks for formula 2, `78 Crafting` for
    // formula 0, and `78` alone leaves the search as the constructor set it.
    if (words.Has(1))
        params.SearchParams = {.PanelFromStart = words.Enum<ActivePanelFromStart>(1),
                               .CraftFormulaId = words.Has(2) ? words.Int(2) : 0};
    WindowManager::AddUnique<UnitInteractionV2Window>(WindowPriority::High, std::move(params));
}

void OlderStep(const Words& words) {
    const auto process = words.Enum<BuildingTutorialProcess>(0);
    // The command carries no unit id, so a closed window ends in an exception instead of being
    // opened.
    if (!WindowManager::IsWindowOpen<UnitInteractionV2Window>()) throw std::runtime_error("the window is closed");
    WindowManager::Get<UnitInteractionV2Window>()->SetTutorialState(BuildingStepForDrives(process));
}

}  // namespace

void StartLegacy() {
    ComponentTypes& types = ComponentTypes::Get();
    types.Register<UnitInteractionV2Window, UnitInteractionV2MainPanel, UnitInteractionV2TitlePanel>();
    types.Register<UnitInteractionV2SidePanel, SideBarItem, CraftSideBar, UnitInteractionV2CraftPanel>();
    types.Register<UnitInteractionV2UpgradePanel, UnitInteractionV2InfoPanel>();

    Operations& operations = Operations::Get();
    operations.AddAction("older-window ID [PANEL] [RECIPE]", OpenOlderWindow);
    operations.AddAction("older-step STEP", OlderStep);
}
