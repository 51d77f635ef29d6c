#pragma once
#include "engine/scene/routine.h"

class UnitBase;

/// Raises the port's bubble while a delivery waits there.
class PortObserver {
public:
    static constexpr float TICKRATE = 5;

    /// Watches this building from now on, for as long as it stands.
    void Start(UnitBase& port);

private:
    RoutineHost _routines;
};
