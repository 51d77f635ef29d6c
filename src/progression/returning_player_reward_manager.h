#pragma once
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

/// Welcomes players who have been away for long.
// TODO: reward for returning players: notice the absence and pay.
class ReturningPlayerRewardManager final : public Representative<ReturningPlayerRewardManager>, public IManager {
public:
    Routine Load(GameState) override {
        Initialize(this);
        co_return;
    }
};
