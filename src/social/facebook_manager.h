#pragma once
#include "engine/core/event.h"
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

/// Signs the player in with the social network and brings friends from there.
// TODO: social network: signing in, friends and their pictures.
class FacebookManager final : public Representative<FacebookManager>, public IManager {
public:
    /// Begins the sign-in. There is no network to ask yet, so only a drive completes it.
    static void ActivateFacebook() {}
    static Event<>& LoginCompleted() { return Instance()->_loginCompleted; }
    // TODO: social network: keep this in the manager's record.
    static bool IsConnectRewardReceived() { return Instance()->_isRewarded; }
    static void SetConnectRewardReceived(bool value) { Instance()->_isRewarded = value; }

    Routine Load(GameState) override {
        Initialize(this);
        co_return;
    }

private:
    Event<> _loginCompleted;
    bool _isRewarded = false;
};
