#pragma once
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

/// Lets animals live in the world.
// TODO: animals: spawn them and let them roam.
class AnimalsManager final : public Representative<AnimalsManager>, public IManager {
public:
    Routine Load(GameState) override {
        Initialize(this);
        co_return;
    }
};
