#pragma once
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

/// Keeps the cells of the current world, and what stands on them.
class GridManager final : public Representative<GridManager>, public IManager {
public:
    Routine Load(GameState) override {
        Initialize(this);
        co_return;
    }
};
