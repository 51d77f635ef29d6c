#pragma once
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

/// Sends what the player does to the analytics services.
// TODO: analytics: collect and send events.
class StatisticsManager final : public Representative<StatisticsManager>, public IManager {
public:
    /// What the server has made of the player's save, see `SaveRequestState`. Nobody is told yet.
    static void ReportSaveState(int /*state*/) {}

    Routine Load(GameState) override {
        Initialize(this);
        co_return;
    }
};
