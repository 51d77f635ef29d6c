#pragma once
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

/// Shows rewarded videos and pays for them. There is no advertiser yet.
// TODO: rewarded videos: load, show and pay them.
class AdsManager final : public Representative<AdsManager>, public IManager {
public:
    /// A video takes the game off the screen; the return from it is no return of the player.
    static bool IsAdShowing() { return Instance() && Instance()->_isAdShowing; }
    static void SetAdShowing(bool isShowing) {
        if (Instance()) Instance()->_isAdShowing = isShowing;
    }

    Routine Load(GameState) override {
        Initialize(this);
        co_return;
    }

private:
    bool _isAdShowing = false;
};
