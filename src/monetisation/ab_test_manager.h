#pragma once
#include "foundation/lifecycle/manager.h"
#include "monetisation/player/ab_test_handler.h"
#include "save/savable.h"

/// Knows to which group the player belongs in each running A/B test.
class AbTestManager final : public SingleSavableRepresentative<AbTestManager, AbTestManagerSaveData>, public IManager {
public:
    static ::AbTestHandler& AbTestHandler() { return Instance()->_handler; }

    Routine Load(GameState state) override;

private:
    ::AbTestHandler _handler{SaveContainer};
};
