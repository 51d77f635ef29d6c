#pragma once
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"
#include "gamedata/world_name.h"

/// A world's banner on the travel map was shown, or hidden.
struct TransitionMapLandSelectHandler {
    void Invoke(WorldName, bool /*select*/) const {}
};
/// What the game tells by a call instead of an event.
struct HandlerService {
    TransitionMapLandSelectHandler TransitionMapLandSelect;
};

/// Sends what the player does to the analytics services.
// TODO: analytics: collect and send events.
class StatisticsManager final : public Representative<StatisticsManager>, public IManager {
public:
    static HandlerService Handler() { return {}; }
    /// What the server has made of the player's save, see `SaveRequestState`. Nobody is told yet.
    static void ReportSaveState(int /*state*/) {}

    Routine Load(GameState) override {
        Initialize(this);
        co_return;
    }
};
