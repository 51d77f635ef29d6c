#pragma once
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

/// Exchanges the player's save with the game server: at the start, while he plays, and when he comes back.
class RequestSavedDataManager final : public Representative<RequestSavedDataManager>, public IManager {
public:
    Routine Load(GameState) override {
        Initialize(this);
        co_return;
    }
};
