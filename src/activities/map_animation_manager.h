#pragma once
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

/// Plays what moves on the map by itself: boats, birds, clouds.
// TODO: map animations: place and play those of the current world.
class MapAnimationManager final : public Representative<MapAnimationManager>, public IManager {
public:
    Routine Load(GameState) override {
        Initialize(this);
        co_return;
    }
};
