#pragma once
#include "activities/port/port_observer.h"
#include "activities/port/port_service.h"
#include "foundation/lifecycle/manager.h"
#include "save/savable.h"

class EventData;

/// Manages the transport of goods between worlds: keeps the record of all ports and vehicles, and ties it to the
/// current world's port.
class PortManager final : public SingleSavableRepresentative<PortManager, PortSaveData>, public IManager {
public:
    static PortService& Service() { return Instance()->_service; }

    /// Called when the player's own port stands in the world: after a load, a purchase or a move.
    static void AsignModel(UnitBase& port);
    /// Takes the player to another world, and opens the port's window there.
    static Routine TravelToDelivery(WorldName world);

    Routine Load(GameState state) override;
    void Unload(GameState) override;

private:
    void OnDataUpdate(const EventData& event);

    PortService _service{SaveContainer};
    PortObserver _observer;
    RoutineHost _routines;
    Subscription _events = 0;
};
