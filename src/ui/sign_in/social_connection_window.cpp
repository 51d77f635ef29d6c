/*
 * Offers the ways to log in and passes the chosen one to whoever opened the window. The social
 * network, the game service and going on without a login all end in `LoginCallback`, which closes
 * the window if it is still active.
 */
#include "ui/sign_in/social_connection_window.h"

#include "engine/core/log.h"
#include "social/facebook_manager.h"
#include "social/game_service_provider_manager.h"
#include "social/platform.h"

void SocialConnectionWindow::Initialize(Params* params) {
    _loginCallback = params ? params->LoginCallback : nullptr;
    _playGameButton->SetActive(!SocialPlatform::IsIos());
    _gameCenterButton->SetActive(SocialPlatform::IsIos());
}

void SocialConnectionWindow::FbLogin() {
    FacebookManager::LoginCompleted().Unsubscribe(this);  // left over from a login that has failed
    // Comes before `ActivateFacebook`, so that a login completed at once is not missed.
    FacebookManager::LoginCompleted().Subscribe(this, [this] { LoginCallback(ShouldSerializeSocial::Fb); });
    FacebookManager::ActivateFacebook();
}

void SocialConnectionWindow::ServicesLogin() {
    const auto social = SocialPlatform::IsIos() ? ShouldSerializeSocial::GameCenter : ShouldSerializeSocial::Gs;
    // The answer may come after the window is gone, so the lambda holds a `Ref` and checks it.
    GameServiceProviderManager::SignIn([window = Ref<SocialConnectionWindow>(this), social] {
        if (window) window->LoginCallback(social);
    });
}

void SocialConnectionWindow::LoginCallback(ShouldSerializeSocial social) {
    if (ActiveSelf()) CleanUp();
    Log::Info("Login callback");
    // Emptied before the call, so a second login that completes later reports nothing.
    if (const auto callback = std::exchange(_loginCallback, nullptr)) callback(social);
}

void SocialConnectionWindow::Describe(Fields<SocialConnectionWindow>& f) {
    using W = SocialConnectionWindow;
    f.Base<IWindow>();
    f("playGameButton", &W::_playGameButton);
    f("gameCenterButton", &W::_gameCenterButton);
    f.Method("FbLogin", &W::FbLogin);
    f.Method("ServicesLogin", &W::ServicesLogin);
    f.Method("NotNeedLogin", &W::NotNeedLogin);
}
