/*
 * Implements the pop-ups that ask for one thing and have one button to accept it. The base loads
 * the pictures and fills in the captions from its described fields, then scales the pop-up into
 * view; the derived panels supply OnAccept. For notifications that is a single step, while signing
 * in goes through a connection check, the login and the payment of the reward, joined by
 * callbacks.
 */
#include "ui/progression/popups/invitation_panels.h"

#include "content/addressables/addressable_manager.h"
#include "economy/account/user_manager.h"
#include "economy/stock/stock_manager.h"
#include "engine/core/log.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/label.h"
#include "foundation/lookups/texts.h"
#include "server/reachability/internet_reachability_manager.h"
#include "social/facebook_manager.h"
#include "tutorial/tutorial_manager.h"
#include "ui/framework/rewards/ui_reward_fx_system.h"
#include "ui/framework/windows/closer_of_window.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/errors/no_internet_window.h"

// ---- the layout

Routine InvitationPanel::LoadDependency() {
    // Loads the pictures one after another, all under the same key, which PopupWindow::OnClosed
    // releases.
    for (std::size_t i = 0; i < _pictures.size(); ++i) {
        const Sprite* sprite = co_await AddressableManager::LoadSprite(_pictures[i].Sprite, AssetKey());
        _pictures[i].Into->SetSprite(sprite);
    }
}

void InvitationPanel::Initialize(const PopupWindowParams&) {
    // The panel is reused between openings, and OnConnectSuccess may have switched the button off
    // in an earlier one.
    _button->SetInteractable(true);
    for (const Caption& caption : _captions) caption.Into->SetText(PointerHelper::LoadLocale(caption.Key));
    _scalableRoot->SetScale(0);
    _showing.Kill();
    _showing.Append(ScaleTo(_scalableRoot, 1, _showScaleTime));
}

void InvitationPanel::Picture::Describe(Fields<Picture>& f) {
    f("into", &Picture::Into);
    f("sprite", &Picture::Sprite);
}
void InvitationPanel::Caption::Describe(Fields<Caption>& f) {
    f("into", &Caption::Into);
    f("key", &Caption::Key);
}
void InvitationPanel::Describe(Fields<InvitationPanel>& f) {
    using P = InvitationPanel;
    f("button", &P::_button);
    f("pictures", &P::_pictures);
    f("captions", &P::_captions);
    f("scalableRoot", &P::_scalableRoot);
    f("showScaleTime", &P::_showScaleTime);
    f.Method("OnAccept", &P::OnAccept);
}

// ---- signing in

void PopUpFacebookPanel::OnAccept() {
    // Drops the callback of an earlier tap on the button. Such a callback waits until the login is over, since the
    // player may close the window while the social network asks for the password.
    FacebookManager::LoginCompleted().Unsubscribe(this);
    // Subscribes before the login can start, so that even one that completes at once reaches
    // OnConnectSuccess.
    FacebookManager::LoginCompleted().Subscribe(this,
                                                [this, close = CloserOfWindow(*this)] { OnConnectSuccess(close); });
    // The login starts only if the server answers. Otherwise the player is told that there is no
    // internet, except during the tutorial, where nothing is shown.
    InternetReachabilityManager::CheckServerConnection(FacebookManager::ActivateForReward, [] {
        if (!TutorialManager::IsTutorialActive())
            WindowManager::AddUnique<NoInternetWindow>(WindowPriority::OverOtherWindows);
    });
}

void PopUpFacebookPanel::OnConnectSuccess(const std::function<void()>& close) {
    Log::Info("Facebook connect Success");
    // Prevents another tap on the button while the reward effect plays.
    _button->SetInteractable(false);
    // Without a payment there is neither an event nor an effect. With one, closing is left to the
    // effect, which receives the callback, so the window is not closed here directly.
    if (!FacebookManager::TryPayConnectReward()) return;
    _connectFacebookSuccess.Raise();
    UiRewardV2FxSystem::Play(StockManager::Bucks, *_moneyIcon, true, close);
}

void PopUpFacebookPanel::Describe(Fields<PopUpFacebookPanel>& f) {
    f.Base<InvitationPanel>();
    f("moneyIcon", &PopUpFacebookPanel::_moneyIcon);
    f.Event("connected", &PopUpFacebookPanel::_connectFacebookSuccess);
}

// ---- notifications

void PopUpNotificationPanel::OnAccept() {
    // Reached only by accepting. The dashboard's cross closes the window by another path and
    // reports no answer.
    UserManager::Permission().OnPermissionChanged(PermissionService::PermissionType::Notifications, true);
    GetObject().GetAbove<IWindow>()->CleanUp();
}
