/*
 * Gives buildings with special windows their own reaction to a tap. Several overrides step in for
 * certain states and leave the rest to UnitActionBase or the general interaction window.
 * IsClickable shows the message about a blocked unit itself, so a false answer needs no more than
 * a return.
 */
#include "units/actions/house_unit_actions.h"

#include "activities/port_manager.h"
#include "activities/transition_map_controller.h"
#include "foundation/lookups/texts.h"
#include "gamedata/units/facility_kinds.h"
#include "ui/facilities/houses/booker_interaction_window.h"
#include "ui/facilities/houses/swap_window.h"
#include "ui/facilities/orders/order_table_window.h"
#include "ui/facilities/scouts/mission_house_window.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/framework/windows/window_manager_helper.h"
#include "units/unit_base.h"
#include "world/world_manager.h"

void SwapHouseUnitAction::Click() {
    if (!IsClickable()) return;
    // A finished upgrade comes before the craft. A finished craft opens the window too, instead of
    // being collected by the tap.
    if (_unit.IsReadyUpgrade())
        _unit.UpgradeActivity->GiveReady();
    else if (_unit.IsCrafting() || _unit.IsReadyCraft())
        WindowManager::AddQueue<SwapWindow>(WindowPriority::High, SwapWindow::Params(_unit));
    else
        WindowManagerHelper::OpenUnitInteraction(_unit);
}

void BookerHouseUnitAction::Click() {
    // The base Click makes its own IsClickable check; a second one here would show the message
    // twice.
    if (!_unit.IsCrafting())
        UnitActionBase::Click();
    else if (IsClickable())
        WindowManager::AddQueue<BookerInteractionWindow>(WindowPriority::High, BookerInteractionWindow::Params(_unit));
}

void MissionHouseUnitAction::Click() {
    if (!IsClickable()) return;
    MissionHouseWindow::Params params;
    params.AdminItem = _unit.UnitAdminData->AdminDataByCast<MissionHouseAdminItem>();
    if (!params.AdminItem) return Log::Error("Not found missionData for {} sid", _unit.UnitData.SId());
    params.UnitId = _unit.UnitData.Id();
    // Holds a Ref instead of the unit, so that a start confirmed after the activity is gone does
    // nothing.
    params.StartJob = [activity = Ref<IActivity>(_unit.CraftingActivity.get())] {
        if (activity) activity->Start();
    };
    WindowManager::AddQueue<MissionHouseWindow>(WindowPriority::High, std::move(params));
}

void OrderHouseUnitAction::Click() {
    if (IsClickable()) WindowManager::AddQueue<OrderTableWindow>(WindowPriority::High);
}

void PortUnitAction::Click() {
    if (_unit.UnitData.Level() == 0)
        UnitActionBase::Click();
    else if (PortManager::Service().IsFullyFunctional())
        TransitionMapController::ActivateMap(WorldManager::CurrentWorldName(), TransitionMapMode::DeliveryMode);
    else
        WindowManagerHelper::OpenTitleDescriptionDialog(PointerHelper::LoadLocale("flash:1615884540"), {});
}

void PortUnitAction::Restore() {
    // Runs after the base Restore, so the manager receives a unit whose state is up to date.
    UnitActionBase::Restore();
    PortManager::AsignModel(_unit);
}
