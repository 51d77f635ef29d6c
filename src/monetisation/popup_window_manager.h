#pragma once
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"
#include "monetisation/popups/reward_on_timer_service.h"

/// Opens the small windows that offer something while the player does something else.
// TODO: offer pop-ups: choose and open them.
class PopupWindowManager final : public Representative<PopupWindowManager>, public IManager {
public:
    static RewardOnTimerService& RewardOnTimer() { return Instance()->_rewardOnTimer; }

    Routine Load(GameState) override {
        Initialize(this);
        co_return;
    }

private:
    RewardOnTimerService _rewardOnTimer;
};
