/*
 * Connects the player with the platform's game service, for achievements and for signing in. At
 * the start `Load` waits a limited time for the service, stores the user's id and begins to report
 * achievements. `SignIn` does this later at the player's wish, and then goes on to the login for
 * the saved data. The achievement listener must exist before earned achievements are reported, so
 * `StartListenAchievements` comes first on both paths.
 */
#include "social/game_service_provider_manager.h"

#include "engine/core/clock.h"
#include "engine/core/log.h"
#include "engine/store/store.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/scene/scene_navigator.h"
#include "save/sync/request_saved_data_manager.h"
#include "social/accounts/authorization.h"
#include "social/accounts/game_service.h"
#include "social/platform.h"
#include "social/visit_friend_service.h"

bool GameServiceProviderManager::ServiceIsAvailable() {
    const IGameService& service = SocialPlatform::GameService();
    return SocialPlatform::IsIos() ? service.IsInitialized() : service.IsAvailable();
}

bool GameServiceProviderManager::IsConnected() {
    // Goes by the stored id, not by the service. Possibly nobody is signed in at the moment, which
    // is why `ShowAchievements` also asks for the local user.
    return !AuthentificationManager::GsProfileId().empty();
}

// ---- the start

Routine GameServiceProviderManager::Load(GameState state) {
    Initialize(this);
    // With the service already running, a reload only stores the id again; there is nothing to
    // wait for.
    if (state == GameState::ReloadWithNewSave && SocialPlatform::GameService().IsInitialized())
        SaveGameServiceId();
    else if (state == GameState::LoadingFromStart || state == GameState::ReloadWithNewSave)
        co_await Init();
}

Routine GameServiceProviderManager::Init() {
    constexpr double Patience = 9.999;  // seconds; then the load goes on without the service
    SocialPlatform::GameService().ManagedInit();
    const double end = Clock::Get().RealTime() + Patience;
    while (!SocialPlatform::GameService().IsInitialized()) {
        // A wait begun at 20.0 ends with the first frame after 29.999. The steps below are then
        // left out: no id is stored here, and no listener is made.
        if (Clock::Get().RealTime() > end) co_return;
        co_await NextFrame();
    }
    SaveGameServiceId();
    StartListenAchievements();
    ReportEarnedAchievements();
}

void GameServiceProviderManager::SaveGameServiceId() {
    constexpr const char* OldJournal = "TransactionVerificationManager";  // today's journal has another key
    // Has to come before the id is set, since `IsConnected` reads that id. The old journal is
    // deleted only while no id is stored.
    if (!IsConnected() && Store::Get().Has(OldJournal)) Store::Get().Delete(OldJournal);
    AuthentificationManager::SetGsProfileId(SocialPlatform::GameService().LocalUserId());
}

// ---- achievements

void GameServiceProviderManager::StartListenAchievements() {
    // The start and every successful sign-in come here; the first listener is kept.
    if (_achievementEventListener) return;
    Log::Info("Subscribe Play Services Achievements");
    _achievementEventListener = std::make_unique<AchievementEventListener>(SocialPlatform::GameService());
}

/// Reports the achievements that were reached while nobody was signed in. Does nothing in a friend's city.
void GameServiceProviderManager::ReportEarnedAchievements() {
    const auto report = [this] {
        // Asked when the world has loaded, not when the report is ordered, because the city that
        // loads may be a friend's.
        if (!VisitFriendService::IsVisitingFriend()) _achievementEventListener->AchievementsAutoComplete();
    };
    if (SocialPlatform::GameService().LocalUserId().empty()) return;
    PlayState::WhenWorldLoaded(this, report);
}

void GameServiceProviderManager::ShowAchievements() {
    IGameService& service = SocialPlatform::GameService();
    if (IsConnected() && !service.LocalUserId().empty())
        service.ShowAchievements();
    else
        SignIn();
}

// ---- signing in and out

void GameServiceProviderManager::SignIn(Callback callback) {
    SocialPlatform::GameService().SignIn([callback = std::move(callback)](bool isSignedIn) {
        // The answer comes later, so the callback looks up the manager then instead of holding
        // `this`.
        if (isSignedIn) return Instance()->OnSignedIn(callback);
        Log::Info("Authentification failed");
        if (callback) callback();
    });
}

void GameServiceProviderManager::OnSignedIn(Callback callback) {
    const std::string id = SocialPlatform::GameService().LocalUserId();
    const bool isIos = SocialPlatform::IsIos();
    if (!isIos)
        AuthentificationManager::SetGsProfileId(id);
    else if (id.find(':') != id.npos)
        AuthentificationManager::SetGameCenterProfileId(id);
    StartListenAchievements();
    const auto kind = isIos ? ShouldSerializeSocial::GameCenter : ShouldSerializeSocial::Gs;
    SceneNavigator::StartCoroutine(OnConnected(kind, std::move(callback)));
}

Routine GameServiceProviderManager::OnConnected(ShouldSerializeSocial service, Callback callback) {
    PublishAuthorization(service);
    co_await RequestSavedDataManager::StartLoginAsSocial(service, std::move(callback));
    // Waits until the login has ended, because the login can change the city.
    ReportEarnedAchievements();  // for the city that the player has chosen
}

void GameServiceProviderManager::SignOut(const Callback& callback) {
    IGameService& service = SocialPlatform::GameService();
    if (!service.IsInitialized() || service.LocalUserId().empty()) return;
    service.SignOut();
    // Without the stored id `IsConnected` is false, so the achievements button leads to signing in
    // again.
    AuthentificationManager::SetGsProfileId({});
    if (callback) callback();
}
