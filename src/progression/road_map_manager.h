#pragma once
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

/// Leads the player through the chapters of the road map.
// TODO: road map: its chapters, tasks and rewards.
class RoadMapManager final : public Representative<RoadMapManager>, public IManager {
public:
    Routine Load(GameState) override {
        Initialize(this);
        co_return;
    }
};
