/*
 * Puts the exchanges with the servers in order, for the first load and for the player's return.
 * The first load awaits each step before it begins the next, so the save is handled after the
 * design data and the version check, and art comes last. The return sends the save only after a
 * check has found the server online.
 */
#include "server/connection/server_connection.h"

#include "content/content_manager.h"
#include "foundation/lifecycle/loading_manager.h"
#include "foundation/lifecycle/play_state.h"
#include "save/sync/request_saved_data_manager.h"
#include "server/reachability/internet_reachability_manager.h"
#include "server/time/unix_time.h"
#include "server/version/version_service.h"
#include "social/social_data_manager.h"
#include "start/entry_point.h"
#include "tutorial/tutorial_main_state.h"
#include "tutorial/tutorial_manager.h"

Routine ServerConnection::ConnectToServer() {
    co_await EntryPoint::StartProcess(UnixTime::InitTime());
    co_await ContentManager::InitSizeData();
    co_await EntryPoint::StartProcess(ContentManager::TryLoadBundlesWithAdminDataByStart());
    LoadingManager::IncrementProgress({LoadingStageType::SendSocialRequests, 4});
    co_await EntryPoint::StartProcess(VersionService::CheckVersion());
    co_await EntryPoint::StartProcess(RequestSavedDataManager::StartProcessInitUserState());
    // Raised before the social data and the art bundles are loaded, so listeners cannot count on
    // either.
    OnServerConnected().Raise();
    co_await EntryPoint::StartProcess(SocialDataManager::InitializeFromSave());
    if (PlayState::IsTutorialActive()) TutorialManager::SendFirstStartStatistics(TutorialMainStateV3::TutorialStart);
    co_await EntryPoint::StartProcess(ContentManager::TryLoadBundlesWithArtByStart());
    co_await EntryPoint::StartProcess(ContentManager::TryLoadBundlesWithArtByMap());
}

Routine ServerConnection::ReconnectToServer(bool isNeedSendAllWorldData) {
    // With both arguments false, a failed check raises no error and does not look for the cause.
    // The save is then simply not sent this time.
    co_await InternetReachabilityManager::Verification(false, false);
    if (!InternetReachabilityManager::IsOnline()) co_return;
    co_await EntryPoint::StartProcess(RequestSavedDataManager::StartProcessPauseUserState(isNeedSendAllWorldData));
}
