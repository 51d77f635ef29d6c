#pragma once
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

/// Plays what moves on the map by itself: boats, birds, clouds.
class MapAnimationManager final : public Representative<MapAnimationManager>, public IManager {
public:
    Routine Load(GameState) override {
        Initialize(this);
        co_return;
    }
};
