#pragma once
#include "engine/scene/routine.h"

class CarEntity;

/// Takes a car through the node that it has reached and hands it to its next line: straight on, round a curve, back at
/// a dead end, or over the bridge and home again. The car holds its nodes meanwhile, so that others wait.
class CarsRotateSystem {
public:
    /// Curves last as long as their clips divided by this.
    static constexpr float RotationSpeed = 4;

    /// The car's `RotateComponent` says where it is.
    void AddComponent(CarEntity& car);
    void StopAllRoutines() { _turns.StopAll(); }

private:
    RoutineHost _turns;
};
