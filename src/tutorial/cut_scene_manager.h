#pragma once
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

/// Plays the scripted scenes at buildings.
// TODO: cut scenes: start and play them.
class CutSceneManager final : public Representative<CutSceneManager>, public IManager {
public:
    Routine Load(GameState) override {
        Initialize(this);
        co_return;
    }
};
