#pragma once
#include <functional>

#include "server/identity/authentification_manager.h"
#include "ui/framework/windows/window.h"

struct SocialConnectionWindowParams : IWindowParams {
    /// Called with the chosen login when it is over; with `None` for a player who goes on without one.
    std::function<void(ShouldSerializeSocial)> LoginCallback;
};

/// Lets the player log in with the social network or the device's game service, or go on without.
class SocialConnectionWindow : public Window<SocialConnectionWindowParams> {
public:
    bool OutlivesCity() const override { return true; }
    static void Describe(Fields<SocialConnectionWindow>& f);

protected:
    void Initialize(Params* params) override;

private:
    void FbLogin();
    void ServicesLogin();
    void NotNeedLogin() { LoginCallback(ShouldSerializeSocial::None); }
    void LoginCallback(ShouldSerializeSocial social);

    Ref<Object> _playGameButton, _gameCenterButton;
    std::function<void(ShouldSerializeSocial)> _loginCallback;
};
