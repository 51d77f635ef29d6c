#pragma once
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

/// Assigns the free workers to upgrades and other jobs.
// TODO: workers: keep them, and send them to their jobs.
class TechnoManager final : public Representative<TechnoManager>, public IManager {
public:
    /// Dwellings have brought workers, or taken them along. Nobody works yet.
    static void OnAddedCapacity(int /*capacity*/) {}
    static void OnRemovedCapacity(int /*capacity*/) {}
    /// All dwellings of the world are there.
    static void OnUnitInstantiated() {}

    Routine Load(GameState) override {
        Initialize(this);
        co_return;
    }
};
