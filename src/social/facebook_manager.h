#pragma once
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

/// Signs the player in with the social network and brings friends from there.
// TODO: social network: signing in, friends and their pictures.
class FacebookManager final : public Representative<FacebookManager>, public IManager {
public:
    Routine Load(GameState) override {
        Initialize(this);
        co_return;
    }
};
