#pragma once
#include <functional>
#include <map>
#include <string>

#include "engine/core/event.h"
#include "foundation/lifecycle/manager.h"
#include "save/savable.h"
#include "social/accounts/fb_user_save.h"
#include "social/accounts/pop_up_facebook_event_service.h"
#include "social/accounts/social_network.h"

/// Links the game to the player's account on the social network.
///
///     FacebookManager::LoginCompleted().Subscribe(this, [] { FacebookManager::TryPayConnectReward(); });
///     FacebookManager::ActivateFacebook();
class FacebookManager final : public SingleSavableRepresentative<FacebookManager, FbUserSave>, public IManager {
public:
    /// Begins the login to the social network.
    static void ActivateFacebook() { Instance()->Initialization(); }
    /// Begins a login for which bucks were promised. They are paid once it succeeds, even when another save has been
    /// loaded meanwhile and no window is left to show them.
    static void ActivateForReward() {
        Instance()->_isRewardPromised = true;
        ActivateFacebook();
    }
    /// Raised once after a login, mostly before the account's id is known and never during a load. Afterwards, or when
    /// the player cancels, its handlers are dropped.
    static Event<>& LoginCompleted() { return Instance()->_loginCompleted; }
    /// Raised when the account's id has been recorded or dropped: from then on `IsConnected` tells the truth.
    static Event<>& AccountChanged() { return Instance()->_accountChanged; }
    static bool IsConnected();
    static void LogOut();

    static constexpr int ConnectRewardBucks = 5;
    static bool IsConnectRewardReceived() { return Instance()->SaveContainer.IsRewarded(); }
    /// Pays the bucks for the first login, and announces them on the event bus. False when they were paid before.
    static bool TryPayConnectReward();

    // ---- avatars and friends, which the social network's terms do not allow at present: both are off, except in tests
    static bool IsLoadingAvatarEnabled() { return Instance()->_switches.Avatars; }
    static bool IsGettingFacebookFriendsEnabled() { return Instance()->_switches.Friends; }
    struct Switches {
        bool Avatars = false, Friends = false;
    };
    static void SetSwitches(Switches switches) { Instance()->_switches = switches; }
    /// Loads the picture of a user of the social network. `onComplete` may run at once, later or never.
    static void LoadFbProfilePicture(std::function<void(const Sprite*)> onComplete, const std::string& profileId);
    static std::string QueryPicture(const std::string& id);

    Routine Load(GameState state) override;
    void Unload(GameState state) override;

private:
    void Initialization();
    void OnInitComplete();
    void LoginCallback(const ISocialNetwork::Result& result);
    void GetCommonUserInfo();
    void HandleGraph(const ISocialNetwork::Result& result);
    bool CallbackMe(const ISocialNetwork::Result& result);
    Routine QueryFriends(std::string page, bool isNeedLoginAsSocial);
    /// Wraps a handler for the social network's answer, to make it safe when the answer comes after the game has ended.
    ISocialNetwork::Callback Calling(void (FacebookManager::*handler)(const ISocialNetwork::Result&));

    Event<> _loginCompleted, _accountChanged;
    bool _isRewardPromised = false;
    Switches _switches;
    std::map<std::string, Ref<const Sprite>> _loadedAvatarsSpriteCache;
    PopUpFacebookEventService _popUpFacebookEventHandler{SaveContainer};
};
