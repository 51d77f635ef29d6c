#include "ui/social/friends/social_friends_facebook_reward.h"

#include "economy/stock/stock_manager.h"
#include "social/facebook_manager.h"
#include "ui/framework/rewards/ui_reward_fx_system.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/social/social_window.h"

void SocialFriendsFacebookReward::Initialize() {
    _button->SetInteractable(true);
    _value->SetText("x" + std::to_string(FacebookManager::ConnectRewardBucks));
}

/// Logs in to the social network. The button stays usable, for players who cancel and think again.
void SocialFriendsFacebookReward::OnConnectFacebook() {
    FacebookManager::LoginCompleted().Unsubscribe(this);  // left over from a login that has failed
    FacebookManager::LoginCompleted().Subscribe(this, [this] { OnConnectFacebookSuccess(); });
    FacebookManager::ActivateForReward();
}

void SocialFriendsFacebookReward::OnConnectFacebookSuccess() {
    _button->SetInteractable(false);
    if (FacebookManager::TryPayConnectReward()) {
        UiRewardV2FxSystem::Play(StockManager::Bucks, *_icon, true, [self = Ref<SocialFriendsFacebookReward>(this)] {
            if (self) self->_connectFacebookSuccess.Raise();
        });
    } else if (WindowManager::IsWindowOpen<SocialWindow>()) {
        WindowManager::Get<SocialWindow>()->CleanUp();
    }
}

void SocialFriendsFacebookReward::Describe(Fields<SocialFriendsFacebookReward>& f) {
    using R = SocialFriendsFacebookReward;
    f("icon", &R::_icon);
    f("value", &R::_value);
    f("button", &R::_button);
    f.Event("connected", &R::_connectFacebookSuccess);
    f.Method("OnConnectFacebook", &R::OnConnectFacebook);
}
