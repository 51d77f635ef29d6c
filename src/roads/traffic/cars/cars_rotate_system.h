#pragma once
#include "engine/scene/routine.h"

class CarEntity;

/// Takes a car through the node that it has reached and puts it onto the next road: straight on, round a curve, back at
/// a dead end, or over the bridge and home again. The car keeps the nodes on its way closed to others.
class CarsRotateSystem {
public:
    /// How much faster cars drive round curves than their clips play.
    static constexpr float RotationSpeed = 4;

    /// Begins to take a car through the node that its `RotateComponent` names.
    void AddComponent(CarEntity& car);
    void StopAllRoutines() { _turns.StopAll(); }

private:
    RoutineHost _turns;
};
