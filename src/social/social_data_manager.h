#pragma once
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

/// Keeps the player's friends, their requests and the visits to their worlds.
class SocialDataManager final : public Representative<SocialDataManager>, public IManager {
public:
    Routine Load(GameState) override {
        Initialize(this);
        co_return;
    }
};
