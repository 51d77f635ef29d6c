#include "activities/port_manager.h"

#include "activities/transition_map_controller.h"
#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "economy/stock/stock_manager.h"
#include "foundation/lifecycle/play_state.h"
#include "start/entry_point.h"
#include "ui/facilities/port/port_map_window.h"
#include "ui/framework/windows/window_manager.h"
#include "units/unit_base.h"
#include "world/world_manager.h"

namespace {

void ReportPort() {
    const UnitBase* port = PortManager::Service().Port();
    const auto* kind = port ? port->UnitAdminData->AdminDataByCast<PortAdminItem>() : nullptr;
    if (!kind) return;
    PortManager::Service().UpdateUnitData(port->UnitData.SId(), StockManager::Data().Volume(),
                                          port->UnitData.Level() > 0, kind->Coordinats);
}

/// Updates the port's record at the end of the frame: an event comes before the change that it announces is stored.
Routine ReportPortAtEndOfFrame() {
    co_await EndOfFrame();
    ReportPort();
}

Routine OpenArrivals() {
    co_await Until(PlayState::IsWorldLoaded);
    TransitionMapController::ActivateMap(WorldManager::CurrentWorldName(), TransitionMapMode::DeliveryMode);
    co_await WindowManager::WaitForWindowOpen<PortMapWindow>();
    if (WindowManager::IsWindowOpen<PortMapWindow>())
        WindowManager::Get<PortMapWindow>()->OpenDeliveryTo(WorldManager::CurrentWorldName());
}

}  // namespace

Routine PortManager::Load(GameState state) {
    Initialize(this);
    if (state == GameState::LoadFriendWorld) co_return;
    _service.Reset();
    if (!_events)
        _events = EventListener::DataUpdate().Subscribe(this, [this](const EventData& event) { OnDataUpdate(event); });
}

void PortManager::Unload(GameState) {
    _routines.StopAll();
    TransitionMapController::CloseMap();  // the map shows the records that go now
}

void PortManager::AsignModel(UnitBase& port) {
    if (!Instance()) return;
    PortManager& self = *Instance();
    self._service.AsignModel(port);
    self._observer.Start(port);
    ReportPort();
    if (!self._service.NeedOpenPortOnWorldLoaded()) return;
    self._service.SetNeedOpenPortOnWorldLoaded(false);
    // Open the port's window only if a delivery waits: a game that was closed during the journey starts again in the
    // world that the player was leaving, where nothing may have arrived.
    if (self._service.HasArrival()) self._routines.Start(OpenArrivals());
}

void PortManager::OnDataUpdate(const EventData& event) {
    if (event.Event == EventType::AddToStock) {
        const auto* added = event.As<StockEventData>();
        if (added && added->Sid == StockManager::Volume) _routines.Start(ReportPortAtEndOfFrame());
    } else if (event.Event == EventType::ReadyUpgrade) {
        const auto* built = event.As<UnitEventData>();
        if (!built || built->UnitBase.Class() != UnitClass::PortUnit) return;
        AsignModel(*built->UnitBase.Get<UnitBase>());
        _routines.Start(ReportPortAtEndOfFrame());
    }
}

Routine PortManager::TravelToDelivery(WorldName world) {
    Service().SetNeedOpenPortOnWorldLoaded(true);
    co_await EntryPoint::LoadNewWorld(world);
    const bool hasStayed = PlayState::IsWorldLoaded() && WorldManager::CurrentWorldName() != world;
    if (hasStayed) Service().SetNeedOpenPortOnWorldLoaded(false);  // the server did not answer
}
