#include "progression/search_action_helper.h"

#include "ui/facilities/facility_windows.h"
#include "ui/framework/windows/window_manager_helper.h"
#include "ui/main/screen/player_help_service.h"

void SearchActionHelper::OpenUnitInteractionWindowOnUpgradePanel(UnitBase& unitBase) {
    const bool isHelping = PlayerHelpService::IsHelpActive();
    if (isHelping) PlayerHelpService::SetHelpState(PlayerHelpService::HelpState::OpenUnitInteraction);
    UnitInteractionParams params(unitBase);
    params.SearchParams = {.PanelFromStart = ActivePanelFromStart::Upgrade, .IsNeedSetHelpArrow = isHelping};
    WindowManagerHelper::OpenUnitInteraction(std::move(params));
}
