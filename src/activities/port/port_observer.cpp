/*
 * A routine polls the port unit every few seconds and switches it between its simple and
 * ready-craft stages, according to whether the port service reports an arrival.
 */
#include "activities/port/port_observer.h"

#include "activities/port_manager.h"
#include "foundation/lifecycle/play_state.h"
#include "units/actions/unit_action_base.h"
#include "units/unit_base.h"

namespace {
void ShowArrivals(UnitBase& port) {
    if (!port.IsSimpleStage() && !port.IsReadyCraft()) return;  // the port is being built
    const bool hasArrival = PortManager::Service().HasArrival();
    if (hasArrival != port.IsReadyCraft())
        port.UnitAction->SetActionState(hasArrival ? ActionState::ReadyCraft : ActionState::SimpleStage);
}

Routine WatchPort(Ref<UnitBase> port) {
    while (port) {
        co_await Seconds(PortObserver::TICKRATE);
        if (port && PlayState::IsWorldLoaded()) ShowArrivals(*port);
    }
}
}  // namespace

void PortObserver::Start(UnitBase& port) {
    // Stopping the earlier watch first keeps one routine per observer, however often a port is
    // handed over.
    _routines.StopAll();
    _routines.Start(WatchPort(&port));
}
