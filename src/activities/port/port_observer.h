#pragma once
#include "engine/scene/routine.h"

class UnitBase;

/// Shows the bubble above the port while a delivery waits there.
class PortObserver {
public:
    static constexpr float TICKRATE = 5;

    /// Watches this port from now on, for as long as it stands.
    void Start(UnitBase& port);

private:
    RoutineHost _routines;
};
