#include "save/sync/request_saved_data_manager.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "economy/account/user_manager.h"
#include "economy/transactions/transaction_verification_manager.h"
#include "engine/core/log.h"
#include "engine/device/device.h"
#include "engine/net/http.h"
#include "engine/store/store.h"
#include "foundation/cloud/cloud_services_manager.h"
#include "foundation/failures/exceptions.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/scene/scene_navigator.h"
#include "save/migrations/migration_manager.h"
#include "save/save_system.h"
#include "save/sync/save_data_helper.h"
#include "save/unreadable_records.h"
#include "server/configuration/app_config_root.h"
#include "server/reachability/internet_reachability_manager.h"
#include "server/requests/web_request_service.h"
#include "server/time/sleep_watch.h"
#include "services/notifications/push_notification_manager.h"
#include "services/statistics/statistics_manager.h"
#include "start/entry_point.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/errors/exception_handler_system.h"
#include "ui/main/errors/no_internet_window.h"
#include "ui/main/saves/select_save_window.h"

using enum SaveRequestState;

namespace {

constexpr float SaveTimeout = 30;  // seconds; long, as whole cities are sent
constexpr float UsualTimeout = 15;
constexpr double SecondsOfBadMoment = 3;  // the pause after a refusal, as any server has a bad moment
constexpr const char* Journal = "TransactionVerificationManager_User";

/// Thrown when the server has not answered, or there is no network.
class NoAnswer : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

/// Marks a sync as under way while this object exists, so that the next sync can begin however this one ends.
class SyncUnderWay {
public:
    SyncUnderWay() { TransactionVerificationManager::SetRequestSent(true); }
    SyncUnderWay(const SyncUnderWay&) = delete;
    ~SyncUnderWay() {
        if (Store::Exists() && Counts()) TransactionVerificationManager::SetRequestSent(false);
    }
    /// False when the answer to this sync no longer matters: another save has come, which has its own syncs, or the
    /// game has left the screen and sent everything once more.
    bool Counts() const { return _saveNumber == SaveSystem::SaveNumber() && _number == _begun; }

private:
    static inline int _begun = 0;
    int _number = ++_begun;
    int _saveNumber = SaveSystem::SaveNumber();
};

struct SyncData {
    SaveSystem::Changed change;
    SaveSystem::Deleted deleted;
    TransactionRequest transactions;
    static void Describe(Fields<SyncData>& f) {
        f("change", &SyncData::change);
        f("delete", &SyncData::deleted);
        f("transactions", &SyncData::transactions);
    }
};

struct LoginData {
    ShouldSerializeSocial social{};
    bool isNeedWipe = false;
    JsonText identity;
    static void Describe(Fields<LoginData>& f) {
        f("social", &LoginData::social, ByName);
        f("isNeedWipe", &LoginData::isNeedWipe);
        f("AuthentificationManager_User", &LoginData::identity);
    }
};

/// Names the records that the device has lost or cannot read. It is sent as one more of the player's records, and the
/// server answers with its copies.
struct WantedRecords {
    static constexpr const char* Key = "WantedRecords_User";
    std::vector<std::string> Keys = UnreadableRecords::Wanted();
    std::string DeviceId = Device::Get().Id();  // the records that hold this id may be lost too
    static void Describe(Fields<WantedRecords>& f) {
        f("Keys", &WantedRecords::Keys);
        f("DeviceId", &WantedRecords::DeviceId);
    }
};

/// Called when the server has given all the wanted records that it has. For the others, what the device has stored now
/// counts.
void StopWantingRecords() {
    for (const std::string& key : UnreadableRecords::Wanted()) {
        UnreadableRecords::StopWanting(key);
        SaveSystem::AddChanged(key);
    }
    SaveDataHelper::SetWorldSaveData(SaveSystem::CurrentWorld());
}

/// Merges a collection's list that the device had lost, and the server has sent, with the items still on the device:
/// they are newer, so they stay, and the list has to name them too.
void MergeLists(SaveTexts& records) {
    for (const std::string& list : UnreadableRecords::Wanted()) {
        const std::string given = records.Get(list).Text;
        if (!given.starts_with('[')) continue;
        std::vector<std::string> keys = SaveSystem::ReadKeys(list);
        for (const std::string& key : keys)
            if (SaveSystem::Has(list + "_" + key)) records.Remove(list + "_" + key);
        for (const Json& key : ParseJson(given))
            if (key.is_string() && !std::ranges::count(keys, key.get<std::string>())) keys.push_back(key);
        SaveSystem::WriteText(list, ToJson(keys));  // the server gets the merged list with the next sync
        records.Remove(list);
    }
}

bool LetsPlayerChoose(SaveRequestState state) {
    return state == CreatedNewUserFromFoundDataOnServer || state == DetectedSocialData;
}

bool IsOnline() {
    return InternetReachabilityManager::Status() == NetStatus::Online && !AppConfigRoot::Get().IsOfflineDebug();
}

std::string AccountOf(ShouldSerializeSocial social) {
    if (social == ShouldSerializeSocial::Fb) return AuthentificationManager::FbProfileId();
    return social == ShouldSerializeSocial::Gs ? AuthentificationManager::GsProfileId()
                                               : AuthentificationManager::GameCenterProfileId();
}

std::string MessageOf(std::exception_ptr exception) {
    try {
        std::rethrow_exception(exception);
    } catch (const std::exception& e) {
        return e.what();
    }
}

/// True when the server refuses the city because another device has played on with it.
bool IsOutrun(std::exception_ptr exception) {
    if (!exception) return false;
    try {
        std::rethrow_exception(exception);
    } catch (const WebRequestException& e) {
        return e.ErrorCode == WebRequestException::UserSyncFail;
    } catch (...) {
        return false;
    }
}

/// Logs a failure and opens its window, behind which the game goes on.
void OnException(std::exception_ptr exception) {
    Log::Error("{}", MessageOf(exception));
    ExceptionHandlerSystem::ErrorHandling(exception);
}

/// Tells the player that there is no internet. They can play on, and the server is asked again later.
void TellNoInternet() {
    if (!PlayState::IsTutorialActive()) WindowManager::AddUnique<NoInternetWindow>(WindowPriority::OverOtherWindows);
}

/// Notes which version wrote the save, so that later versions know what they read.
void SetSaveVersion() {
    UserSaveData save;
    if (SaveSystem::Has(save.GetSaveKey()) && SaveSystem::LoadObject(save.GetSaveKey(), save))
        MigrationManager::SetVersion(save.DeviceInfo.AppVersion);
}

/// True for a record that a sync after a pause sends even unchanged. The items of collections, such as buildings, are
/// left out: they are many, and each of their changes is known.
bool IsWantedAfterPause(const std::string& key, const std::vector<std::string>& collections) {
    if (SaveKeys::IsUser(key) || !SaveKeys::IsOfWorld(key, SaveSystem::CurrentWorld())) return false;
    return std::ranges::none_of(collections, [&](const std::string& list) { return key.starts_with(list + "_"); });
}

}  // namespace

// ---- one request

struct RequestSavedDataManager::Question {
    std::string Controller, Action, Data;
    float Timeout = UsualTimeout;
    std::string Complaint = {};  // begins the error's text when no answer comes
    bool IsNeedSendAgain = true;
};
struct RequestSavedDataManager::Answer {
    std::optional<JsonText> Data;
    std::exception_ptr Exception;                        // why the server has refused
    std::string Timeout = "the game is too old to ask";  // why nobody has answered
};

Task<RequestSavedDataManager::Answer> RequestSavedDataManager::Ask(Question question) {
    Answer answer;
    WWWPostData request(question.Controller, question.Action, question.Data);
    request.Timeout = question.Timeout;
    request.IsNeedSendAgain = question.IsNeedSendAgain;
    request.OnComplete = [&answer](const JsonText& data) { answer.Data = data; };
    request.OnException = [&answer](std::exception_ptr exception) { answer.Exception = exception; };
    request.OnTimeout = [&answer](const std::string& reason) { answer.Timeout = reason; };
    co_await WebRequestService::SendWebRequest(std::move(request));
    co_return answer;
}

/// Sends a save, follows the server's answer, and gives the resulting save to the managers. Throws what went wrong.
Task<SaveRequestContainer> RequestSavedDataManager::Exchange(Question question) {
    const std::string complaint = question.Complaint;
    const Answer answer = co_await Ask(std::move(question));
    if (answer.Exception) std::rethrow_exception(answer.Exception);
    if (!answer.Data) throw NoAnswer(complaint + answer.Timeout);
    RequestSavedDataManager& self = *Instance();
    SaveRequestContainer save = self.DeserializeSave(*answer.Data);
    co_await self.Settle();
    // Takes the account's ban status from the answer, except while the managers still need a reload: the game is only
    // starting then, and the exchange at its start tells the status again.
    if (!self._isNeedReloadManagers) UserManager::Ban().SetBanStatus(save.banStatus);
    co_return save;
}

SaveRequestContainer RequestSavedDataManager::DeserializeSave(const JsonText& data) {
    SaveRequestContainer answer = SaveRequestContainer::Read(data.Text);
    _merge.DeserializeChangedField(answer.changed);
    Log::Info("Server save state: {}({})", NameOf(answer.state), int(answer.state));
    if (answer.state != LoginInSocialIsSuccessful)
        _isNeedSendSave = answer.state == CreatedNewUserFromDefaultSave || answer.state == ReceiveDump;
    switch (answer.state) {
        case CreatedNewUserFromDefaultSave:
        case ReceiveDump:
            TakeSave(answer);
            break;
        case ReceiveLastSaveIsCheaterDetected:
        case ReceiveMergedWorldDataForRewriting:
        case ReceiveMergedUserDataForRewriting:
            if (SaveTexts records = answer.Records(); !records.IsEmpty()) {
                MergeLists(records);
                SaveSystem::Overwrite(records);
                BeginNewSave();
            }
            if (answer.state == ReceiveMergedUserDataForRewriting)
                StopWantingRecords();
            else
                Store::Get().Delete(Journal);
            break;
        case UserInBan:
            Store::Get().Delete(Journal);
            break;
        case CreatedNewUserFromFoundDataOnServer:
        case DetectedSocialData:
            break;  // nothing happens until the player has chosen
        case LoginInSocialIsSuccessful:
            CloudServicesManager::CrashReport.DoubleLog("Login In Social Is Successful");
            break;
        default:
            CloudServicesManager::CrashReport.DoubleLog("UNKNOWN STATE");
    }
    // Only the server's answers at the start of the game are reported to the statistics.
    if (answer.state != ReceiveMergedWorldDataForRewriting && !StatisticsManager::IsInitialized())
        StatisticsManager::OnInitialized().Subscribe(
            [state = answer.state] { StatisticsManager::Handler().ConnectToServer(state); });
    return answer;
}

void RequestSavedDataManager::TakeSave(const SaveRequestContainer& save) {
    PushNotificationManager::Local().Cancel().All();
    SaveSystem::ReplaceAll(save.Records());
    SetSaveVersion();
    BeginNewSave();
}

void RequestSavedDataManager::BeginNewSave() {
    _isNeedReloadManagers = true;
    TransactionVerificationManager::SetRequestSent(false);
}

/// Reloads the managers with the new save if they still hold the old one.
Routine RequestSavedDataManager::Settle() {
    if (_isNeedReloadManagers) {
        if (!PlayState::IsLoading())
            co_await EntryPoint::ReloadWithNewSave();
        else if (_isStarting)
            co_await EntryPoint::ReloadManagersWithNewSave();
        else
            co_return;  // some managers are not there yet; the exchange at the start comes after them
    }
}

// ---- the start

Routine RequestSavedDataManager::StartProcessInitUserState() {
    EntryPoint::SaveManagerToPrefs();
    for (bool isOver = false, hasFailed = false; !isOver;) {
        // New players wait for a network: they get their id in this exchange, and without it the server would refuse
        // each later sync. The check that found no network has already told them in a window, which waits as well.
        if (AuthentificationManager::ServerId().empty()) co_await Until(InternetReachabilityManager::IsOnline);
        if (!IsOnline()) break;
        std::exception_ptr failure;
        bool isRefused = false;
        const SleepWatch watch;
        try {
            co_await ExchangeFirstSave();
            isOver = true;
        } catch (const NoAnswer&) {
            failure = std::current_exception();
        } catch (const WebRequestException&) {
            failure = std::current_exception();
            isRefused = true;
        }
        if (!failure) continue;
        if (isRefused) co_await RealSeconds(SecondsOfBadMoment);
        co_await InternetReachabilityManager::Verification(true, true);
        if (IsOnline() && !watch.HasSlept() && std::exchange(hasFailed, true)) std::rethrow_exception(failure);
    }
    // If the network has gone since the first check at the start, the server gets this city later.
    if (!IsOnline()) Instance()->_isNeedSendSave = !AppConfigRoot::Get().IsOfflineDebug();
    Instance()->_isStarting = false;
    // Forgets the sync that an earlier run of the game may have sent: its answer will never come.
    TransactionVerificationManager::SetRequestSent(false);
}

Routine RequestSavedDataManager::ExchangeFirstSave() {
    Instance()->_isStarting = true;
    co_await Instance()->Settle();  // the player may have signed in with another account
    EntryPoint::CheckAllRecords();
    SaveSystem::Changed save = EntryPoint::PickupAllSaveData();
    if (const WantedRecords wanted; !wanted.Keys.empty()) save.UserSave[WantedRecords::Key] = {ToJson(wanted)};
    const int sentSave = SaveSystem::SaveNumber();
    const SaveRequestContainer answer = co_await SendWholeSave("state", SaveTimeout, save);
    if (LetsPlayerChoose(answer.state)) co_await Instance()->ChooseFirstSave(answer, save);
    if (SaveSystem::SaveNumber() != sentSave) EntryPoint::CheckAllRecords();  // the server's records may be damaged too
}

/// Sends the player's records and, if the server asks for them, those of the worlds. Returns the server's last answer.
Task<SaveRequestContainer> RequestSavedDataManager::SendWholeSave(const char* action, float timeout,
                                                                  SaveSystem::Changed save) {
    Question user{"user", action, ToJson(save.UserSave), timeout, "User state request timeout:"};
    SaveRequestContainer answer = co_await Exchange(std::move(user));
    if (answer.state != ReceiveMergedUserDataForRewriting) co_return answer;
    Question world{"world", "state", ToJson(save.WorldSave), SaveTimeout, "World state request timeout:"};
    world.IsNeedSendAgain = false;  // worth nothing without the request before it
    SaveRequestContainer last = co_await Exchange(std::move(world));
    co_return last;
}

/// Lets the player choose between two saves when the server knows another one for this device or account.
Routine RequestSavedDataManager::ChooseFirstSave(SaveRequestContainer found, SaveSystem::Changed save) {
    const auto kind = found.state == DetectedSocialData ? ShouldSerializeSocial::None : ShouldSerializeSocial::NewGame;
    while ((co_await AskPlayer(kind, found)).value_or(false)) {
        bool hasAnswer = true;
        try {
            co_await SendWholeSave("newGame", UsualTimeout, save);
        } catch (const NoAnswer&) {
            hasAnswer = false;  // without its own id the new city would be lost: the player chooses again
        }
        if (hasAnswer) co_return;
        TellNoInternet();
    }
    const SaveRequestContainer newest = co_await Newest(std::move(found), SendWholeSave("state", SaveTimeout, save));
    if (!LetsPlayerChoose(newest.state)) co_return;  // the other city is gone, and the device's has gone on
    TakeSave(newest);
    _isNeedSendSave = true;  // tells the server that this device goes on with that city
    co_await Settle();
}

/// Asks for the newest state of the city that the request `question` has found, as somebody may have played on with it
/// while the player was choosing. Without an answer, the player gets the city as it was found.
Task<SaveRequestContainer> RequestSavedDataManager::Newest(SaveRequestContainer found,
                                                           Task<SaveRequestContainer> question) {
    try {
        SaveRequestContainer newest = co_await std::move(question);
        found = std::move(newest);
    } catch (const std::exception& e) {
        Log::Info("The city is taken as it was found: {}", e.what());
    }
    co_return found;
}

/// Lets the player choose between two saves. Questions wait for each other: a login may ask while the game starts.
Task<std::optional<bool>> RequestSavedDataManager::AskPlayer(ShouldSerializeSocial kind, SaveRequestContainer found) {
    const auto isFree = [this] { return !_isNeedStartNewGame; };
    co_await Until(isFree);
    Promised<std::optional<bool>> isNeedStartNewGame;
    _isNeedStartNewGame = &isNeedStartNewGame;
    _loadedSocialType = kind;
    _receivedFromServerData = std::move(found);
    WindowManager::AddUnique<SelectSaveWindow>(WindowPriority::OverOtherWindows);
    const std::optional<bool> answer = co_await isNeedStartNewGame.Result();
    co_return answer;
}

// ---- while the player plays

/// Sends the changes of the worlds and the player, which count as sent when the server has answered.
Task<RequestSavedDataManager::Answer> RequestSavedDataManager::Sync(SaveSystem::Changed change, bool isWhole) {
    TransactionVerificationService& journal = TransactionVerificationManager::Service();
    const SyncData data{std::move(change), SaveSystem::GetDeletedUnitsForSync(), journal.GetTransactions()};
    journal.RegisterAllCurrentTransactionForDrop();
    const SyncUnderWay mark;
    Question question{"user", "sync", ToJson(data), SaveTimeout};
    question.IsNeedSendAgain = false;  // the next sync brings newer records
    Answer answer = co_await Ask(std::move(question));
    if (!mark.Counts()) {
        answer = {JsonText(), {}, {}};  // a late or refused answer is no failure: a later sync has sent the same
    } else if (answer.Data) {
        SaveSystem::ClearChangedAndDeleteData();
        journal.DropAllTransactions();
        if (isWhole) Instance()->_isNeedSendSave = false;
    }
    co_return answer;
}

/// True when the managers hold the stored save, and not an older one that it has replaced.
bool RequestSavedDataManager::HoldsPresentSave() {
    return Instance() && !Instance()->_isNeedReloadManagers && TransactionVerificationManager::Exists();
}
/// True when a sync may begin. There is only one at a time.
bool RequestSavedDataManager::CanSync() {
    return HoldsPresentSave() && !TransactionVerificationManager::IsRequestSent();
}

/// Sends records whether they have changed or not: all of the player's, and those of the current world or of all
/// worlds.
Task<RequestSavedDataManager::Answer> RequestSavedDataManager::SyncAll(bool isNeedSendAllWorldData) {
    const SaveSystem::Changed save = EntryPoint::PickupAllSaveData();
    for (const auto& [key, record] : save.UserSave) SaveSystem::AddChanged(key);  // sent until a sync succeeds
    SaveSystem::Changed change = SaveSystem::GetChangedDataForSync();
    const auto collections = SaveSystem::GetSaveCollections();
    for (const auto& [key, record] : save.WorldSave)
        if (isNeedSendAllWorldData ? !SaveKeys::IsUser(key) : IsWantedAfterPause(key, collections))
            change.WorldSave[key] = record;
    return Sync(std::move(change), isNeedSendAllWorldData);
}

Task<RequestSavedDataManager::Answer> RequestSavedDataManager::SyncChanges() {
    SaveSystem::WriteQueued();
    // Two records go with every sync: they tell whose city this is, and which copy, by more than the player's id.
    for (const std::string& key : {PlayerInfoData().GetSaveKey(), SaveKeys::User("SaveMark")})
        SaveSystem::AddChanged(key);
    // If the whole save did not reach the server after the load, it is sent now.
    return Instance()->_isNeedSendSave ? SyncAll(true) : Sync(SaveSystem::GetChangedDataForSync());
}

Task<SyncResult> RequestSavedDataManager::AutoSaveProcess(bool isLastTry) {
    if (!CanSync()) co_return SyncResult::Failed;
    const SleepWatch watch;
    const Answer answer = co_await SyncChanges();
    if (answer.Data) co_return SyncResult::Done;
    if (!IsOutrun(answer.Exception) && (!isLastTry || watch.HasSlept())) co_return SyncResult::CanTryAgain;
    if (answer.Exception) {
        OnException(answer.Exception);
    } else {
        CloudServicesManager::CrashReport.Log(answer.Timeout);
        OnException(std::make_exception_ptr(UserSyncException(answer.Timeout)));
        EntryPoint::StopAutoSave();
    }
    co_return SyncResult::Failed;
}

Routine RequestSavedDataManager::StartProcessPauseUserState(bool isNeedSendAllWorldData) {
    if (!IsOnline() || !CanSync()) co_return;
    Log::Info("Started sync progress on pause");
    co_await SyncQuietly(SyncAll(isNeedSendAllWorldData));
}

/// Runs a sync without telling the player when it fails, as the next sync sends the same. Only when another device has
/// played on with the city is the player told at once: all that is built here from now on is lost.
Routine RequestSavedDataManager::SyncQuietly(Task<Answer> sync) {
    const Answer answer = co_await std::move(sync);
    if (IsOutrun(answer.Exception))
        OnException(answer.Exception);
    else if (answer.Exception)
        Log::Error("{}", MessageOf(answer.Exception));
    else if (!answer.Data)
        Log::Info("Timeout on user progress:{}", answer.Timeout);
}

RoutineHandle RequestSavedDataManager::SendBeforeLeaving() {
    // Waits a moment until an earlier sync is answered, or its older records could reach the server after newer ones.
    const bool isFree = !TransactionVerificationManager::IsRequestSent() || Http::Get().SendOff();
    // Gives up only when the network is surely gone: while it is being checked, a sync is worth a try.
    const bool isOffline = InternetReachabilityManager::Status() == NetStatus::Offline ||
                           Device::Get().GetNetwork() == Network::None || AppConfigRoot::Get().IsOfflineDebug();
    if (!isFree || isOffline || !HoldsPresentSave()) return {};
    const RoutineHandle sync = SceneNavigator::StartCoroutine(SyncQuietly(SyncChanges()));
    Http::Get().SendOff();
    return sync;
}

// ---- accounts

Task<SaveRequestContainer> RequestSavedDataManager::Login(ShouldSerializeSocial social, bool isNeedWipe) {
    EntryPoint::SaveManagerToPrefs(TypeOfManager<AuthentificationManager>());
    const SaveTexts identity = EntryPoint::PickUpSaveDataOfManager(TypeOfManager<AuthentificationManager>());
    const LoginData data{social, isNeedWipe, identity.Get("AuthentificationManager_User", {"{}"})};
    const Question question{"user", "login", ToJson(data)};
    try {
        SaveRequestContainer answer = co_await Exchange(question);
        co_return answer;
    } catch (const NoAnswer&) {
        // Any connection loses an answer now and then, so the login gets a second try.
    }
    SaveRequestContainer answer = co_await Exchange(question);
    co_return answer;
}

Routine RequestSavedDataManager::StartLoginAsSocial(ShouldSerializeSocial social, std::function<void()> callback) {
    // Logins run one after the other, since each may end with another city.
    while (Instance()->_login.IsRunning()) co_await NextFrame();
    const RoutineHandle login = SceneNavigator::StartCoroutine(LoginAsSocial(social));
    Instance()->_login = login;
    co_await login;
    if (callback) callback();
}

Routine RequestSavedDataManager::LoginAsSocial(ShouldSerializeSocial social) {
    const std::string account = AccountOf(social);
    if (account.empty()) co_return;  // the player has signed out while this login waited
    Log::Info("Trying to login as social");
    std::optional<SaveRequestContainer> answer;
    try {
        SaveRequestContainer received = co_await Login(social, false);
        answer = std::move(received);
    } catch (const NoAnswer&) {
        TellNoInternet();
    } catch (const std::exception& e) {
        Log::Error("{}", e.what());
    }
    const bool isSignedOut = AccountOf(social) != account;
    if (!answer)
        Log::Info("Unsuccess login");
    else if (LetsPlayerChoose(answer->state) && !isSignedOut)
        co_await Instance()->ChooseSaveOfAccount(social, std::move(*answer));
}

/// Signs in again with all of the player's accounts after the start. An account may lead to another city by now: the
/// player has chosen so on another device, or has not chosen at all, or the last run of the game ended before the
/// server knew.
void RequestSavedDataManager::CheckAccounts() {
    if (!IsOnline() || PlayState::IsTutorialActive()) return;
    using enum ShouldSerializeSocial;
    for (const ShouldSerializeSocial social : {Fb, Gs, GameCenter})
        if (!AccountOf(social).empty()) SceneNavigator::StartCoroutine(StartLoginAsSocial(social));
}

/// Lets the player choose when their account leads to another save than the one played here.
Routine RequestSavedDataManager::ChooseSaveOfAccount(ShouldSerializeSocial social, SaveRequestContainer found) {
    const std::optional<bool> isNeedWipe = co_await AskPlayer(social, found);
    if (!isNeedWipe) co_return;
    // Waits until no load is under way, since a load reads the stored save, which must not change meanwhile. Checks
    // again after each wait: another routine that has waited too may have begun a journey.
    while (!PlayState::IsWorldLoaded()) co_await NextFrame();
    if (!*isNeedWipe) {
        EntryPoint::SaveManagerToPrefs();
        co_await EntryPoint::ReloadWithNewSave(TakeSaveOfAccount(social, std::move(found)));
        co_return;
    }
    // Links the account with the city that the player has chosen to keep. Without an answer from the server, the player
    // is asked again at the next start.
    try {
        const bool isSignedIn = !AccountOf(social).empty();  // the player may have signed out since
        if (isSignedIn) co_await Login(social, true);
    } catch (const NoAnswer&) {
        TellNoInternet();
    } catch (const std::exception& e) {
        Log::Error("{}", e.what());
    }
}

/// Changes to the account's city, behind the loading screen. Somebody else may play on with the city that the player
/// leaves, so its last changes are sent first.
Routine RequestSavedDataManager::TakeSaveOfAccount(ShouldSerializeSocial social, SaveRequestContainer found) {
    const std::string playerBefore = AuthentificationManager::ServerId();
    if (CanSync()) co_await SyncChanges();
    const SaveRequestContainer newest = co_await Newest(found, Login(social, false));
    TakeSave(LetsPlayerChoose(newest.state) ? newest : found);
    _isNeedSendSave = true;
    const bool isOnDisk = Store::Get().Flush();  // only then may the server delete the old city
    WWWPostData wipe("user", "wipe", "", playerBefore);
    if (isOnDisk && !playerBefore.empty()) WebRequestService::SendWebRequestAsync(std::move(wipe));
}

// ---- loading and unloading the manager

Routine RequestSavedDataManager::Load(GameState state) {
    Initialize(this);
    _isNeedReloadManagers = false;  // this load brings the stored save to all managers
    _afterLoad = PlayState::OnWorldLoaded().Subscribe(this, [this] { _merge.OnWorldLoaded(); });
    if (state == GameState::LoadingFromStart) PlayState::OnWorldLoaded().Subscribe(this, CheckAccounts);
    co_return;
}

void RequestSavedDataManager::Unload(GameState) {
    PlayState::OnWorldLoaded().Unsubscribe(_afterLoad);
}
