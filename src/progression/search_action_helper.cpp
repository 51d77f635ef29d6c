#include "progression/search_action_helper.h"

#include "ui/facilities/facility_windows.h"
#include "ui/framework/windows/window_manager_helper.h"

void SearchActionHelper::OpenUnitInteractionWindowOnUpgradePanel(UnitBase& unitBase) {
    UnitInteractionParams params(unitBase);
    params.SearchParams = {.PanelFromStart = ActivePanelFromStart::Upgrade};
    WindowManagerHelper::OpenUnitInteraction(std::move(params));
}
