#pragma once
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

/// Shows offers in their time, to the players they are meant for.
// TODO: offers: start, keep and end them.
class OfferManager final : public Representative<OfferManager>, public IManager {
public:
    Routine Load(GameState) override {
        Initialize(this);
        co_return;
    }
};
