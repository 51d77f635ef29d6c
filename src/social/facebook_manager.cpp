#include "social/facebook_manager.h"

#include <algorithm>

#include "economy/account/user_manager.h"
#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "economy/stock/stock_manager.h"
#include "engine/core/log.h"
#include "engine/net/http.h"
#include "engine/render/pictures/sprite.h"
#include "foundation/cloud/cloud_services_manager.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/scene/scene_navigator.h"
#include "save/sync/request_saved_data_manager.h"
#include "social/accounts/authorization.h"
#include "social/accounts/fb_query_result.h"
#include "social/platform.h"
#include "social/social_data_manager.h"

namespace {

constexpr const char* QueryMe = "/me?fields=id,name,email,first_name,last_name";
constexpr const char* QueryAppFriends = "/me/friends";

/// The social network's answer with one page of the player's friends.
struct FbQueryFriendsResult {
    struct FbCursorData {
        std::string Next;  // the next page's address
        static void Describe(Fields<FbCursorData>& f) { f("next", &FbCursorData::Next, IgnoreNull); }
    };
    struct FbPagingData {
        FbCursorData Cursors;
        static void Describe(Fields<FbPagingData>& f) { f("cursors", &FbPagingData::Cursors, IgnoreNull); }
    };
    std::vector<FbQueryResult> FbUserDatas;
    FbPagingData Paging;
    static void Describe(Fields<FbQueryFriendsResult>& f) {
        f("data", &FbQueryFriendsResult::FbUserDatas);
        f("paging", &FbQueryFriendsResult::Paging, IgnoreNull);
    }
};

/// Reads an answer of the social network. No value, and a logged warning, when it cannot be read.
template <class T>
std::optional<T> ReadGraph(const std::string& text) {
    T record;
    try {
        FromJson(text, record);
    } catch (const JsonError& e) {
        Log::Warning("the social network's answer cannot be read: {}", e.what());
        return std::nullopt;
    }
    return record;
}

void RecordAccount(const std::string& id) {
    AuthentificationManager::SetFbProfileId(id);
    if (UserManager::Exists()) UserManager::MyProfile().Initialize();  // the profile copies the id
    FacebookManager::AccountChanged().Raise();
}

/// Links the player's town with their account of the social network, on the game server. When the account has another
/// town, the player chooses between the two. Without this link, the account would get the town of whichever device
/// starts next.
Routine LoginAsSocial() {
    if (!PlayState::IsLoading()) co_await RequestSavedDataManager::StartProcessPauseUserState(true);
    co_await RequestSavedDataManager::StartLoginAsSocial(ShouldSerializeSocial::Fb);
}

}  // namespace

Routine FacebookManager::Load(GameState state) {
    Initialize(this);
    if (IsConnected() && (state == GameState::LoadingFromStart || state == GameState::ReloadWithNewSave))
        Initialization();
    if (state != GameState::LoadFriendWorld) _popUpFacebookEventHandler.Initialize();
    co_return;
}

void FacebookManager::Unload(GameState state) {
    // Drops the login's handlers only for another save: a player who travels to another world meanwhile still gets the
    // present for it.
    if (state == GameState::ReloadWithNewSave) _loginCompleted.Clear();
    _popUpFacebookEventHandler.CleanUp();
}

bool FacebookManager::IsConnected() {
    return !AuthentificationManager::FbProfileId().empty();
}

bool FacebookManager::TryPayConnectReward() {
    constexpr ScriptableIntInt Reward{StockManager::Bucks, ConnectRewardBucks};
    if (IsConnectRewardReceived()) return false;
    Instance()->SaveContainer.SetRewarded();
    StockManager::Transaction().Add(
        {.Materials = {Reward}, .TransactionContext = {{.EventType = EventType::RewardFromConnectFacebook}}});
    EventListener::OnDataUpdate(FreeRewardEventData(EventType::RewardFromConnectFacebook, Reward, 0));
    return true;
}

// ---- logging in and out

ISocialNetwork::Callback FacebookManager::Calling(void (FacebookManager::*handler)(const ISocialNetwork::Result&)) {
    return [self = Ref<FacebookManager>(this), handler](const ISocialNetwork::Result& result) {
        if (self) (self.Get()->*handler)(result);
    };
}

void FacebookManager::Initialization() {
    ISocialNetwork& network = SocialPlatform::SocialNetwork();
    Log::Info("Facebook IsInitialized = {}", network.IsInitialized());
    if (network.IsInitialized()) return OnInitComplete();
    const auto onComplete = [self = Ref<FacebookManager>(this)] {
        if (self) self->OnInitComplete();
    };
    network.Init(onComplete, [](bool isGameShown) { Log::Info("Is game showing? {}", isGameShown); });
}

void FacebookManager::OnInitComplete() {
    ISocialNetwork& network = SocialPlatform::SocialNetwork();
    if (IsConnected()) network.ActivateApp();
    Log::Info("Facebook IsLoggedIn = {}", network.IsLoggedIn());
    if (network.IsLoggedIn()) return GetCommonUserInfo();
    network.LogInWithReadPermissions({"gaming_profile", "gaming_user_picture", "email"},
                                     Calling(&FacebookManager::LoginCallback));
}

void FacebookManager::LoginCallback(const ISocialNetwork::Result& result) {
    if (!result.Error.empty()) return Log::Warning("Log facebook result = failed: {}", result.Error);
    const bool isLoggedIn = SocialPlatform::SocialNetwork().IsLoggedIn();
    Log::Info("Log facebook result = {}", isLoggedIn ? "logged in" : "cancelled");
    if (isLoggedIn) return GetCommonUserInfo();
    _loginCompleted.Clear();
    _isRewardPromised = false;
}

void FacebookManager::GetCommonUserInfo() {
    SocialPlatform::SocialNetwork().Get(QueryMe, Calling(&FacebookManager::HandleGraph));
    // The reward for the login needs the player's city, which may still be loading.
    PlayState::WhenWorldLoaded(this, [this] {
        _loginCompleted.Raise();
        _loginCompleted.Clear();
        // When the account brings another town afterwards, the login runs again and pays the reward there.
        if (_isRewardPromised) TryPayConnectReward();
    });
}

void FacebookManager::HandleGraph(const ISocialNetwork::Result& result) {
    const bool isNeedLoginAsSocial = CallbackMe(result);
    CloudServicesManager::CrashReport.DoubleLog(fmt::format("Facebook isNeedLoginAsSocial = {}", isNeedLoginAsSocial));
    if (!_switches.Friends) {
        if (isNeedLoginAsSocial) SceneNavigator::StartCoroutine(LoginAsSocial());
        return;
    }
    const auto query = [self = Ref<FacebookManager>(this), isNeedLoginAsSocial](const ISocialNetwork::Result& page) {
        if (self) SceneNavigator::StartCoroutine(self->QueryFriends(page.RawResult, isNeedLoginAsSocial));
    };
    SocialPlatform::SocialNetwork().Get(QueryAppFriends, query);
}

/// Records which account is logged in. True when it has changed.
bool FacebookManager::CallbackMe(const ISocialNetwork::Result& result) {
    const auto user = ReadGraph<FbQueryResult>(result.RawResult);
    if (!user || user->id.empty()) {
        CloudServicesManager::CrashReport.DoubleLog("CallbackMe currentUserFbData is null: " + result.Error);
        return false;
    }
    const bool isOther = user->id != AuthentificationManager::FbProfileId();
    RecordAccount(user->id);
    PublishAuthorization(ShouldSerializeSocial::Fb);
    return isOther;
}

void FacebookManager::LogOut() {
    SocialPlatform::SocialNetwork().LogOut();
    RecordAccount({});
    SocialDataManager::PlayerProfiles().ReceiveFacebookFriends({});
}

// ---- friends and avatars, behind the switches

Routine FacebookManager::QueryFriends(std::string page, bool isNeedLoginAsSocial) {
    constexpr int PageTimeout = 15, MostPages = 100;
    const std::string user = AuthentificationManager::FbProfileId();
    std::vector<FbQueryResult> friends;
    for (int number = 1;; ++number) {
        const auto result = ReadGraph<FbQueryFriendsResult>(page);
        if (!result) co_return;
        for (const FbQueryResult& user : result->FbUserDatas)
            if (std::ranges::count(friends, user.id, &FbQueryResult::id) == 0) friends.push_back(user);
        if (result->Paging.Cursors.Next.empty() || number == MostPages) break;
        const HttpResult next = co_await Http::Get(result->Paging.Cursors.Next, PageTimeout);
        page = next.Body;
    }
    co_await SocialDataManager::FriendListRequest().UpdateCachedFacebookPlayerProfilesRoutine(friends);
    if (user != AuthentificationManager::FbProfileId()) co_return;  // the player has signed out, or changed the account
    SocialDataManager::PlayerProfiles().ReceiveFacebookFriends(std::move(friends));
    if (isNeedLoginAsSocial) co_await LoginAsSocial();
}

std::string FacebookManager::QueryPicture(const std::string& id) {
    return "/" + id + "/picture?type=square&height=175&width=175";
}

void FacebookManager::LoadFbProfilePicture(std::function<void(const Sprite*)> onComplete,
                                           const std::string& profileId) {
    ISocialNetwork& network = SocialPlatform::SocialNetwork();
    // Refuses an id that is no number: it comes from another player's profile, and becomes part of the request's path.
    const bool isId = !profileId.empty() && profileId.find_first_not_of("0123456789") == profileId.npos;
    if (!isId || !Instance() || !network.IsInitialized() || !network.IsLoggedIn()) return;
    if (const auto& known = Instance()->_loadedAvatarsSpriteCache[profileId]) return onComplete(known.Get());
    network.Get(QueryPicture(profileId), [profileId, onComplete](const ISocialNetwork::Result& result) {
        if (!Instance() || !result.Error.empty() || !result.Picture) return;
        Instance()->_loadedAvatarsSpriteCache[profileId] = result.Picture;
        onComplete(result.Picture);
    });
}
