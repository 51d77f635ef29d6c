#pragma once
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

/// Sends cars and citizens along the roads.
// TODO: traffic: the road graph, cars and citizens.
class CarsCitizenMoveManager final : public Representative<CarsCitizenMoveManager>, public IManager {
public:
    /// A bridge was completed: its road joins the others.
    static void SetBridgeRoad() {}

    Routine Load(GameState) override {
        Initialize(this);
        co_return;
    }
};
