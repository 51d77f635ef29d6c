#pragma once
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

/// Sends scouts out and keeps what they bring back.
// TODO: mission house: scouts, their missions and their rewards.
class MissionHouseManager final : public Representative<MissionHouseManager>, public IManager {
public:
    Routine Load(GameState) override {
        Initialize(this);
        co_return;
    }
};
