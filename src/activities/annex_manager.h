#pragma once
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

/// Keeps the annexes that a building gets for a while, and what they ask for.
// TODO: annexes: offer them, keep their requests and pay their rewards.
class AnnexManager final : public Representative<AnnexManager>, public IManager {
public:
    Routine Load(GameState) override {
        Initialize(this);
        co_return;
    }
};
