#pragma once
#include "foundation/scene/singletons.h"
#include "social/accounts/social_network.h"
#include "social/simulated/simulated_login.h"

/// A simulated social network that reaches no server. Each of its accounts is a friend of the others, and of two
/// made-up players of the local server.
class SimulatedSocialNetwork : public MonoSingleton<SimulatedSocialNetwork>, public ISocialNetwork {
public:
    SimulatedLogin Login{"SimulatedSocialNetwork_Device", "simulated:network"};

    bool IsInitialized() const override { return _isInitialized; }
    void Init(std::function<void()> onComplete, std::function<void(bool)> onHide) override;
    void ActivateApp() override {}
    bool IsLoggedIn() const override { return Login.Account() != 0; }
    void LogInWithReadPermissions(const std::vector<std::string>&, Callback callback) override {
        Start(LogIn(std::move(callback)));
    }
    void LogOut() override { Login.SignOut(); }
    void Get(const std::string& path, Callback callback) override { Start(Answer(path, std::move(callback))); }

private:
    Routine LogIn(Callback callback);
    Routine Answer(std::string path, Callback callback);

    bool _isInitialized = false;
};
