#pragma once
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

/// Finds the building, window or place where the player gets or does what he looks for.
class SearchSystem final : public Representative<SearchSystem>, public IManager {
public:
    Routine Load(GameState) override {
        Initialize(this);
        co_return;
    }
};
