/*
 * Finds out whether the game server can be reached, and shares one check among all callers.
 * `Verification` joins a running check or starts `Verify`, which asks the server for its time and,
 * in a full check, tries a second address if that fails. `Verify` leaves its outcome in the
 * manager's fields, where `IsOnline` and `CheckConnection` read it. `Doubt` clears the time of the
 * last check, so that an earlier success is not reused.
 */
#include "server/reachability/internet_reachability_manager.h"

#include "engine/core/log.h"
#include "engine/device/device.h"
#include "engine/net/http.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/scene/scene_navigator.h"
#include "server/configuration/app_config_root.h"
#include "server/requests/web_request_service.h"
#include "ui/main/errors/exception_handler_system.h"

using enum NetVerificationResult;

constexpr int CheckTimeout = 15;  // seconds; not more, as everybody waits for a check

Routine InternetReachabilityManager::Load(GameState) {
    Initialize(this);
    co_return;
}

bool InternetReachabilityManager::IsOnline() {
    return AppConfigRoot::Get().IsOfflineDebug() || Status() == NetStatus::Online;
}

Routine InternetReachabilityManager::Verification(bool throwException, bool full) {
    if (AppConfigRoot::Get().IsOfflineDebug() || !Instance()) co_return;
    // The loop below tests this reference again, because the manager may be gone after a wait.
    Ref<InternetReachabilityManager> manager = &*Instance();
    if (manager->HasJustSucceeded()) co_return;
    const bool isUnderWay = manager->_check.IsRunning();
    // A caller can widen a running check but not narrow it: a plain request that joins a full
    // check leaves it full. `Verify` reads the flag only after the server has failed to answer, so
    // widening works up to that moment. A new check takes only its own caller's wish.
    manager->_isFull = full || (isUnderWay && manager->_isFull);
    // A check that the phone slept through is stopped and begun again instead of being waited for.
    if (!isUnderWay || manager->_watch.HasSlept()) {
        manager->_check.Stop();
        // Starts the check as a routine that outlasts a failed load, since other code may be waiting for it too.
        manager->_check = SceneNavigator::StartCoroutine(manager->Verify());
    }
    // Waits until no check is under way: other code that waited for this check may have begun the next, which has no
    // result yet.
    while (manager && manager->_check.IsRunning()) co_await manager->_check;
    const NetVerificationResult result = LastCheckResult();
    if (result != Success && throwException)
        ExceptionHandlerSystem::ErrorHandling(InternetConnectionExsception(result));
}

bool InternetReachabilityManager::HasJustSucceeded() const {
    constexpr double Seconds = 10;
    // `_checkedAt > 0` matters early in a run: at real time 6, a time cleared to 0 would still
    // pass the comparison 6 < 0 + 10. A check that ended at 100 counts until just before 110.
    return PlayState::Exists() && PlayState::IsLoading() && _status == NetStatus::Online && !_watch.HasSlept() &&
           _checkedAt > 0 && Clock::Get().RealTime() < _checkedAt + Seconds &&
           Device::Get().GetNetwork() != Network::None;
}

Routine InternetReachabilityManager::Verify() {
    Log::Info("Verification network start");
    _watch = {};
    // Stands as the result unless a later step replaces it, so a plain check that gets no answer
    // ends with this value.
    _lastCheckResult = UnidentifiedError;
    // While the check runs, `IsOnline` is false, even if the check before it succeeded.
    _status = NetStatus::PendingVerification;
    if (Device::Get().GetNetwork() == Network::None) {
        _lastCheckResult = NoMedia;
    } else {
        co_await CheckServerTime();
        if (_lastCheckResult != Success && _isFull) co_await CheckInternet();
    }
    _status = _lastCheckResult == Success ? NetStatus::Online : NetStatus::Offline;
    _checkedAt = Clock::Get().RealTime();
    Log::Info("Verification network complete with result {}, NetStatus {}", NameOf(_lastCheckResult), NameOf(_status));
}

Routine InternetReachabilityManager::CheckServerTime() {
    WWWPostData request("user", "time");
    request.IsNeedCheckVersion = false;
    // Any completed answer counts as success; the time in it is not used here.
    request.OnComplete = [this](const JsonText&) { _lastCheckResult = Success; };
    request.OnTimeout = [](const std::string& reason) { Log::Error("VerifyServerByTimeCheck:{}", reason); };
    co_await WebRequestService::SendWebRequest(std::move(request));
}

/// Finds out whether the internet works when the game server does not answer.
Routine InternetReachabilityManager::CheckInternet() {
    const HttpResult answer = co_await Http::Get(AppConfigRoot::Get().ConnectivityCheckUrl, CheckTimeout);
    // A 204 proves that the internet works, so the fault lies with the game server. Another
    // successful code, such as a 200 from a network's sign-in page, proves nothing and stays
    // unidentified.
    _lastCheckResult = !answer.IsOk() ? NoInternet : answer.Code == 204 ? OutOfService : UnidentifiedError;
    if (_lastCheckResult != OutOfService) Log::Error("Reachability test fail. Error: {}", answer.Error);
}

Task<NetVerificationResult> InternetReachabilityManager::VerifyServerByTestWord(std::string testUrl) {
    const HttpResult answer = co_await Http::Get(testUrl, CheckTimeout);
    if (!answer.IsOk()) co_return OutOfService;
    // Only the beginning is compared, so "OK 12" passes too.
    co_return answer.Body.starts_with("OK") ? Success : UnidentifiedError;
}

Routine InternetReachabilityManager::CheckConnection(std::function<void()> onComplete, std::function<void()> onFail,
                                                     bool throwException, bool full) {
    co_await Verification(throwException, full);
    // Every status but `Online` leads to `onFail`, `PendingVerification` included.
    const auto& callback = Status() == NetStatus::Online ? onComplete : onFail;
    if (callback) callback();
}

void InternetReachabilityManager::CheckServerConnection(std::function<void()> onComplete, std::function<void()> onFail,
                                                        bool throwException, bool full) {
    // The callbacks are moved into the routine's own parameters, so they outlive this call.
    CoroutineManager::StartNewCoroutine(
        CheckConnection(std::move(onComplete), std::move(onFail), throwException, full));
}
