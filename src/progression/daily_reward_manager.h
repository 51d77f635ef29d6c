#pragma once
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

/// Hands out the reward of the day.
// TODO: daily reward: count the days and pay.
class DailyRewardManager final : public Representative<DailyRewardManager>, public IManager {
public:
    Routine Load(GameState) override {
        Initialize(this);
        co_return;
    }
};
