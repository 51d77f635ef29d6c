#pragma once
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

struct RoadMapService {
    /// The road map has news.
    bool IsNeedShowShineIcon = false;
};

/// Leads the player through the chapters of the road map.
// TODO: road map: its chapters, tasks and rewards.
class RoadMapManager final : public Representative<RoadMapManager>, public IManager {
public:
    static ::RoadMapService RoadMapService() { return {}; }

    Routine Load(GameState) override {
        Initialize(this);
        co_return;
    }
};
