#include "start/entry_point.h"

#include <algorithm>

#include "content/content_manager.h"
#include "economy/events/event_listener.h"
#include "economy/transactions/transaction_verification_manager.h"
#include "engine/app/application.h"
#include "engine/core/log.h"
#include "engine/core/text/numbers.h"
#include "engine/scene/template.h"
#include "engine/store/store.h"
#include "foundation/cloud/cloud_services_manager.h"
#include "foundation/debug/debug_options.h"
#include "foundation/failures/exceptions.h"
#include "foundation/lifecycle/doorkeeper.h"
#include "foundation/lifecycle/loading_manager.h"
#include "foundation/lifecycle/same_city.h"
#include "foundation/scene/scene_navigator.h"
#include "interaction/interaction_system.h"
#include "interaction/raycast_system.h"
#include "monetisation/ads_manager.h"
#include "monetisation/iap_manager.h"
#include "placement/pick_up_action_service.h"
#include "save/save_system.h"
#include "save/sync/request_saved_data_manager.h"
#include "save/sync/save_data_helper.h"
#include "server/configuration/app_config_root.h"
#include "server/connection/server_connection.h"
#include "server/reachability/internet_reachability_manager.h"
#include "server/time/timer.h"
#include "server/time/unix_time.h"
#include "services/notifications/push_notification_manager.h"
#include "start/auto_save.h"
#include "start/managers_creator.h"
#include "tools/map_editor/map_editor.h"
#include "tutorial/tutorial_manager.h"
#include "ui/framework/guidance/raycast_blocker.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/errors/exception_handler_system.h"
#include "ui/main/loading/loading_v2_window.h"
#include "world/world_manager.h"

/// All that the running game owns: the objects behind static calls, each after those that it needs, and all managers.
struct EntryPoint::Game {
    Game() {
        config.Load();
        config.StreamingAssets = Application::Get().Settings().Content.string();
        if (config.IsMapEditorEnabled())
            doorkeeper.Set({Unasked::Terms, Unasked::News, Unasked::SmallTutorial, Unasked::MainTutorial}, false);
    }
    ~Game() {
        // Removes the last manager first, since it may use those before it to the end.
        while (!managers.IsEmpty()) managers.Remove(std::prev(managers.end())->first);
    }

    DebugOptions options;
    Doorkeeper doorkeeper;
    AppConfigRoot config;
    SaveSystem saves{Application::Get().FrameEnding};
    LoadedContent content;
    ServerConnection connection;
    EventListener events;
    Managers managers;
    AutoSave saving{managers};

    RoutineHandle load, returning;
    bool isAway = false;             // true while the game is off the screen, where no routine goes on
    std::int64_t savedInFrame = -1;  // the last frame in which a loss of focus made the game save
    bool hasToldOfStore = false;     // true when the player was told that the store cannot be written
};

EntryPoint::EntryPoint() : _game(std::make_unique<Game>()) {
    IsAdministrationMode = _game->config.IsAdminModeEnabled();
}
EntryPoint::~EntryPoint() = default;

namespace {

void InitializeSystems() {
    InteractionSystem::CameraControl().Initialize();
    RaycastSystem::Initialize();
}

/// Opens the loading screen. Until it is there, the player must not touch anything.
Routine ShowLoadingScreen(GameState state, WorldName next) {
    UISystem::UiRaycastBlocker().BlockAll();
    SceneNavigator::Instance().LoadingWindow->StartAsync(next, state);
    co_await Until([] {
        const LoadingV2Window& window = *SceneNavigator::Instance().LoadingWindow;
        return window.ActiveSelf() && !window.IsClosing();  // the last load's window may still be fading
    });
    UISystem::UiRaycastBlocker().Reset();
}

void ShowFailure(std::exception_ptr exception) {
    ExceptionHandlerSystem::ErrorHandling(exception);
    if (auto* loading = WindowManager::Get<LoadingV2Window>()) loading->HideProgress();
}

Routine OneFrame() {
    co_await NextFrame();
}

}  // namespace

void EntryPoint::OnStart() {
    PushNotificationManager::InitLocalNotificationHandle();
    const SceneNavigator& scene = SceneNavigator::Instance();
    if (_game->config.IsMapEditorEnabled()) {
        Templates::Get().Create(scene.MapEditorPrefab);
        DetectMapOperation();
    }

    Application::Get().FrameEnding.Subscribe(this, [this] { WatchStore(); });
    OnWorldLoaded().Subscribe(this, InitializeSystems);
    constexpr GameState State = GameState::LoadingFromStart;
    BeginLoad(State, ManagersCreator::AddManagers(_game->managers, ManagersKeeper::PreloadManagerTypes, State),
              StartIntroLoadingProcess());
    // Shows the loading screen only now, because the manager that loads its picture did not exist before.
    scene.LoadingWindow->StartAsync(WorldManager::CurrentWorldName());
}

void EntryPoint::DetectMapOperation() {
    std::vector<MapEditor*> editors;
    for (const auto& root : Scene::Get().Roots())
        std::ranges::copy(root->AllBelow<MapEditor>(true), std::back_inserter(editors));
    if (editors.empty()) return;
    for (std::size_t i = 1; i < editors.size(); ++i) editors[i]->GetObject().Destroy();
    OnWorldLoaded().Subscribe(editors.front(), editors.front()->InitialInitialize());
}

std::vector<std::string> EntryPoint::ManagerNames() {
    std::vector<std::string> names;
    for (const auto& [type, manager] : Instance()._game->managers) names.emplace_back(type->Name);
    return names;
}

// ---- guarded steps

RunWait EntryPoint::StartProcess(Routine step) {
    return Instance().Run(CoroutineUtils::Handling(std::move(step), ExceptionHandler));
}

void EntryPoint::ExceptionHandler(std::exception_ptr exception) {
    if (!exception) return;
    if (EntryPoint* self = Existing()) {
        self->StopAll();
        if (!self->_game->managers.Contains(&TypeOfManager<WindowManager>())) {
            self->Start(self->ShowEarlyFailure(exception));
            return;
        }
    }
    ShowFailure(exception);
}

/// Shows the failure of a manager that is made before the manager of windows, the last that the loading screen needs.
/// Makes the manager of windows now, so that the player can be told.
Routine EntryPoint::ShowEarlyFailure(std::exception_ptr exception) {
    const ManagersKeeper::Types windows{&TypeOfManager<WindowManager>()};
    co_await StartProcess(ManagersCreator::AddManagers(_game->managers, windows, CurrentGameState()));
    ShowFailure(exception);
}

// ---- loads

RoutineHandle EntryPoint::BeginLoad(GameState state, Routine preload, Routine load) {
    auto handler = LoadingHandler(state, std::move(preload), std::move(load));
    return _game->load = CoroutineUtils::HandlingCoroutine(*this, std::move(handler), ExceptionHandler);
}
RoutineHandle EntryPoint::BeginReload(GameState state, WorldName world) {
    // Sets the camera up again after a new save too, since that may lead to another world.
    if (state != GameState::LoadFriendWorld)
        OnWorldLoaded().Subscribe(this, [] { InteractionSystem::CameraControl().Initialize(); });
    return BeginLoad(state, OneFrame(), ManagersCreator::ReloadManagers(_game->managers, state, world));
}

Routine EntryPoint::LoadingHandler(GameState state, Routine preload, Routine load) {
    Log::Get().IsEnabled = true;
    UISystem::CleanUp();
    _game->saving.Stop();
    SetLoading(state);
    co_await StartProcess(std::move(preload));
    LoadingManager::StartLoading(state);
    co_await StartProcess(std::move(load));
    UISystem::Initialize();
    if (state == GameState::LoadingFromStart || state == GameState::ReloadWithNewSave)
        TransactionVerificationManager::Service().WorldStartLoad();

    const Stopwatch watch;
    OnWorldLoaded().Raise();
    Log::Info("OnWorld Loaded time: {}", watch.Seconds() * 1000);
    _game->saving.Start();
    SetPlaying();
    if (RequestSavedDataManager::IsNeedSendSaveAfterOnWorldLoaded()) {
        SaveDataHelper::SaveAll(_game->managers);
        co_await ServerConnection::ReconnectToServer(true);
        TransactionVerificationManager::Service().WorldStartLoad();
    }
    LoadingManager::FinishLoading();
    // The log stays on for the map editor, which reports there what it does.
    Log::Get().IsEnabled = DebugLogger::IsDebugBuildNow() || _game->config.BuildProfile.IsLogEnable() ||
                           _game->config.IsMapEditorEnabled();
}

Routine EntryPoint::StartIntroLoadingProcess() {
    co_await NotificationPlatform::WaitForTray();
    const Stopwatch watch;
    Managers& managers = _game->managers;
    const GameState state = CurrentGameState();
    co_await StartProcess(ManagersCreator::AddManagers(managers, ManagersKeeper::ServerManagerTypes, state));

    // Without a network, a window tells the player so, and the load waits for a network.
    co_await InternetReachabilityManager::Verification(true, true);
    if (!InternetReachabilityManager::IsOnline()) {
        Log::Info("IntroductionLoadingProcess Paused: {}", ElapsedTime(watch.Seconds()));
        co_await Until(InternetReachabilityManager::IsOnline);
        Log::Info("IntroductionLoadingProcess Continue: {}", ElapsedTime(watch.Seconds()));
    }
    co_await StartProcess(ServerConnection::ConnectToServer());
    co_await StartProcess(ManagersCreator::AddManagers(managers, ManagersKeeper::UserManagerTypes, state));
    co_await StartProcess(ManagersCreator::AddManagers(managers, ManagersKeeper::WorldManagerTypes, state));
    Log::Info("IntroductionLoadingProcess Finished: {}", ElapsedTime(watch.Seconds()));
}

Routine EntryPoint::ReloadWithNewSave() {
    return ReloadWithNewSave(OneFrame());
}
Routine EntryPoint::ReloadWithNewSave(Routine arrival) {
    if (!IsWorldLoaded()) co_await NextFrame();
    co_await LeaveWorld(GameState::ReloadWithNewSave, WorldName::Brannock);
    co_await StartProcess(std::move(arrival));
    co_await Instance().BeginReload(GameState::ReloadWithNewSave, WorldManager::CurrentWorldName());
}

Routine EntryPoint::ReloadManagersWithNewSave() {
    SameAccount::End();
    return ManagersCreator::ReloadManagers(Instance()._game->managers, GameState::ReloadWithNewSave,
                                           WorldManager::CurrentWorldName());
}

Routine EntryPoint::ReloadUnits() {
    return ManagersCreator::ReloadManagers(Instance()._game->managers, GameState::TransitToNewWorld,
                                           WorldManager::CurrentWorldName());
}

Routine EntryPoint::ReloadManager(const ManagerType& type) {
    co_await StartProcess(ManagersCreator::ReloadManager(Instance()._game->managers, type, true, CurrentGameState()));
}

/// Ends the player's stay in a world, so that nothing else can begin. Waits for the last load, whose loading screen
/// stays until the server has got the city, then shows the next loading screen.
Routine EntryPoint::LeaveWorld(GameState state, WorldName next) {
    Instance()._game->returning.Stop();  // otherwise the end of the return would let the player play on
    PlayState::Get().SetLoading(state);
    SameCity::End();
    if (state == GameState::ReloadWithNewSave) SameAccount::End();
    PickUpActionService::Abandon();
    co_await Instance()._game->load;
    co_await ShowLoadingScreen(state, next);
}

Routine EntryPoint::AnnounceLoad(GameState state, WorldName next) {
    co_await ShowLoadingScreen(state, next);
    if (IsWorldLoaded()) LoadingManager::StartLoading(state);
}
void EntryPoint::CallOffLoad() {
    if (IsWorldLoaded()) LoadingManager::FinishLoading();
}

Routine EntryPoint::LoadFromFriendSave() {
    if (!IsWorldLoaded()) co_return;
    PushNotificationManager::Local().SetPushNotification();  // the player may leave during the load
    co_await LeaveWorld(GameState::LoadFriendWorld, WorldName::Brannock);
    SaveDataHelper::SaveAll(Instance()._game->managers);
    Instance().BeginReload(GameState::LoadFriendWorld, WorldManager::CurrentWorldName());
}

Routine EntryPoint::LoadNewWorld(WorldName world) {
    constexpr GameState State = GameState::TransitToNewWorld;
    if (!IsWorldLoaded()) co_return;
    if (!WorldManager::HasMap(world)) {  // checked before anything is stored that would lead there
        Log::Error("The world {} has no map", NameOf(world));
        co_return;
    }
    const SameCity city;
    co_await AnnounceLoad(State, world);
    // Downloads what the next world needs, while the player can still stay in this one.
    const bool isReady = co_await ContentManager::TryFetchBundlesBeforeJourney(world);
    if (!city) co_return;  // another load has come between
    if (!isReady) co_return CallOffLoad();
    // Sends the city to the server before the player leaves it, and waits for as long as the server takes.
    AutoSave& saving = Instance()._game->saving;
    saving.ForceAutoSave();
    co_await SceneNavigator::StartCoroutine(saving.SyncProcess());
    if (!city) co_return;  // another load has come between
    // The player stays in this world unless the server has answered, which would otherwise hear of the last changes
    // only when they come back.
    if (!saving.IsSynced()) co_return CallOffLoad();

    PushNotificationManager::Local().SetPushNotification();  // the player may leave during the load
    co_await LeaveWorld(State, world);
    SaveDataHelper::SaveAll(Instance()._game->managers);
    SaveDataHelper::SetWorldSaveData(world);
    Instance().BeginReload(GameState::TransitToNewWorld, world);
}

// ---- saving

void EntryPoint::SaveManagerToPrefs() {
    // Saves all managers also during the first load, which only adds managers. A later load saves nothing, since
    // managers may still hold what belongs to another save.
    const bool isStarting = CurrentGameState() == GameState::LoadingFromStart && Instance()._game->load.IsRunning();
    if (isStarting || CanSave()) SaveDataHelper::SaveAll(Instance()._game->managers);
}
void EntryPoint::SaveManagerToPrefs(const ManagerType& type) {
    SaveDataHelper::SaveManager(Instance()._game->managers, type);
}

void EntryPoint::CheckAllRecords() {
    for (const ManagerType* type : ManagersKeeper::GetAllManagers()) type->CheckRecords();
}
std::vector<std::string> EntryPoint::RecordKeys() {
    return ManagersKeeper::RecordKeys();
}

/// Shows an error when the player's records cannot be written to the device, so that the player does not play on. The
/// records stay in memory, and are tried again each frame.
void EntryPoint::WatchStore() {
    const std::string& error = Store::Get().Error();
    const bool canTell = _game->managers.Contains(&TypeOfManager<WindowManager>());
    const bool wasTold = std::exchange(_game->hasToldOfStore, canTell && !error.empty());
    if (_game->hasToldOfStore && !wasTold) ExceptionHandlerSystem::ErrorHandling(StorageException(error));
}

SaveSystem::Changed EntryPoint::PickupAllSaveData() {
    SaveSystem::Changed save;
    for (auto& [key, record] : SaveDataHelper::GetSaveDataFromPlayerPrefs()) {
        // Sends the journal of the stock's transactions with the worlds, since it is about their stocks, but not while
        // a sync with it already waits for the answer.
        const bool isJournal = key == "TransactionVerificationManager_User";
        if (SaveKeys::IsOfAnyWorld(key) || (isJournal && !TransactionVerificationManager::IsRequestSent()))
            save.WorldSave[key] = record;
        if (SaveKeys::IsUser(key)) save.UserSave[key] = record;
    }
    return save;
}
SaveTexts EntryPoint::PickUpSaveDataOfManager(const ManagerType& type) {
    return SaveDataHelper::GetUserSaveDataFromPlayerPrefs(type);
}

void EntryPoint::ForceSyncToServer() {
    if (!Existing()) return;  // managers may run without a game, as in tests
    AutoSave& saving = Instance()._game->saving;
    saving.ForceAutoSave();
    Instance().Start(saving.SyncProcess());
}
void EntryPoint::StopAutoSave() {
    Instance()._game->saving.StopSending();
}

// ---- away and back

void EntryPoint::OnPause(bool isPaused) {
    Log::Info("On application pause: {}", isPaused ? "True" : "False");
    _game->isAway = isPaused;
    if (isPaused) {
        ApplicationPauseQuitFromApp(false);
    } else {
        _game->saving.OnReturn();
        _game->returning.Stop();
        _game->returning = SceneNavigator::StartCoroutine(ApplicationPauseReturnedToApp());
    }
}

void EntryPoint::OnQuit() {
    ApplicationPauseQuitFromApp(true);
}

void EntryPoint::OnFocus(bool hasFocus) {
    SaveSystem::WriteQueued();
    if (!CanSave()) return;
    Log::Info("On application focus: {}", hasFocus ? "True" : "False");
    if (hasFocus) return;
    const Stopwatch watch;
    _game->saving.ForceAutoSave();
    _game->savedInFrame = Clock::Get().Frame();
    Log::Info("On application focus save time: {} ms", watch.Seconds() * 1000);
}

void EntryPoint::ApplicationPauseQuitFromApp(bool isQuitting) {
    SaveSystem::WriteQueued();
    if (!CanSave()) return;
    CloudServicesManager::CrashReport.DoubleLog("[Started on Application Pause Activated]");
    const Stopwatch watch;
    const auto log = [&](std::string_view step) {
        CloudServicesManager::CrashReport.DoubleLog(fmt::format("[{} - {:.0f}ms]", step, watch.Seconds() * 1000));
    };
    log("Before saving on Application Pause Activated");
    UnixTime::SetEndOfSession();
    Timer::SetOnPauseEnterTime();
    EventListener::OnDataUpdate(EventData(EventType::SessionEnd));
    // Does not save twice in a frame: the game often loses the focus just before a pause, and has been saved then.
    if (isQuitting || _game->savedInFrame != Clock::Get().Frame()) _game->saving.ForceAutoSave();
    SaveSystem::WriteQueued();
    log("After saving on Application Pause Activated");
    // Sends the last minute of play to the server, or the player's other device would begin without it, and so undo it.
    // This is done after an error too: the server may be well again, and refuses a city that has gone on elsewhere.
    if (TutorialManager::IsMainTutorialComplete() && !(isQuitting && _game->isAway)) _game->saving.SendBeforeLeaving();
    try {
        PushNotificationManager::Local().SetPushNotification();
        // Cancels the placement of a building, unless the player only leaves to pay for something or to watch a video.
        if (!IapManager::IsPurchasing() && !AdsManager::IsAdShowing()) PickUpActionService::OnApplicationPause();
    } catch (const std::exception& e) {
        log(fmt::format("Exception on Application Pause Activated: {}", e.what()));
        ExceptionHandlerSystem::ErrorHandling(std::current_exception());
    }
    log("Ended on Application Pause Activated");
}

/// Brings the game back after a pause. The player goes on at once, while the server is asked.
Routine EntryPoint::ApplicationPauseReturnedToApp() {
    Timer::RecalculateTimers();
    if (!CanSave()) co_return;
    CloudServicesManager::CrashReport.DoubleLog("[Started on Application Pause Returned]");
    SetReturning(true);
    UnixTime::SetSessionDuration(0);
    const bool wasAdShowing = AdsManager::IsAdShowing();
    AdsManager::SetAdShowing(false);
    // Runs the new connection to the server apart from this routine, so that the return to the game goes on even if the
    // connection fails.
    if (TutorialManager::IsMainTutorialComplete() && !wasAdShowing)
        co_await SceneNavigator::CoroutineStarter().Run(ServerConnection::ReconnectToServer(false));
    SetReturning(false);
    OnWorldLoaded().Raise();
}
