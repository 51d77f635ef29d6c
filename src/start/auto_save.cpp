/*
 * Saves the managers' data at intervals and, from the same loop, starts a sync when one is due.
 * `Process` and `SyncProcess` run side by side and share `_syncTimer`, which the first advances
 * and the second sets back to 0. A separate loop at the end keeps the recorded end of the session
 * up to date.
 */
#include "start/auto_save.h"

#include "economy/transactions/transaction_verification_manager.h"
#include "engine/core/log.h"
#include "foundation/scene/scene_navigator.h"
#include "save/savable.h"
#include "save/save_system.h"
#include "save/sync/request_saved_data_manager.h"
#include "server/reachability/internet_reachability_manager.h"
#include "server/time/sleep_watch.h"
#include "server/time/unix_time.h"
#include "tutorial/tutorial_manager.h"

namespace {

void Save(const ManagerType& type, IManager& manager) {
    auto* savable = dynamic_cast<ISavableV2*>(&manager);
    if (!savable || !savable->IsNeedSaveAuto()) return;
    // A manager that throws costs only its own data: the error is logged, and the caller goes on
    // to the next.
    try {
        savable->SaveData();
    } catch (const std::exception& e) {
        Log::Error("{} cannot be saved: {}", type.Name, e.what());
    }
}

}  // namespace

void AutoSave::Start() {
    _isSending = true;
    _process = SceneNavigator::StartCoroutine(Process());
}

Routine AutoSave::Process() {
    for (;;) {
        co_await Seconds(AutoSaveInterval);
        Log::Info("AutoSave");
        for (const auto& [type, manager] : _managers) {
            // Spreads the work over frames, one manager in each. `ForceAutoSave` has no such waits
            // and is done when it returns.
            co_await EndOfFrame();
            Save(*type, *manager);
        }
        const bool isDue = _syncTimer >= SyncInterval && !TutorialManager::IsTutorialActive();
        // The sync is a routine of its own: without a network it waits, and the device goes on saving.
        if (isDue && _isSending && !_sync.IsRunning()) _sync = SceneNavigator::StartCoroutine(SyncProcess());
        _syncTimer += AutoSaveInterval;
    }
}

void AutoSave::ForceAutoSave() {
    for (const auto& [type, manager] : _managers) Save(*type, *manager);
}

void AutoSave::SendBeforeLeaving() {
    _lastWords = RequestSavedDataManager::SendBeforeLeaving();
}

void AutoSave::OnReturn() {
    if (!_lastWords.IsRunning()) return;
    _lastWords.Stop();
    TransactionVerificationManager::SetRequestSent(false);  // the next sync begins before the stopped one is swept away
}

Routine AutoSave::SyncProcess() {
    constexpr double SecondsBetweenTries = 3;
    _isSynced = false;
    for (bool isLastTry = false;;) {
        _syncTimer = 0;
        co_await InternetReachabilityManager::Verification(true, true);
        if (!InternetReachabilityManager::IsOnline()) {
            co_await Until(InternetReachabilityManager::IsOnline);
            // Set back again because `Process` has gone on adding to it during the wait for a
            // network.
            _syncTimer = 0;
        }
        while (TransactionVerificationManager::IsRequestSent()) co_await NextFrame();  // another sync goes first
        // Created after the waits, so that only sleep during the request itself counts.
        const SleepWatch watch;
        const SyncResult result = co_await RequestSavedDataManager::AutoSaveProcess(isLastTry);
        _isSynced = result == SyncResult::Done;
        if (result != SyncResult::CanTryAgain) co_return;
        // A device that slept during the request gets another ordinary try at once. If it stayed
        // awake, the next try comes after 3 seconds and is announced as the last.
        isLastTry = !watch.HasSlept();
        if (isLastTry) co_await RealSeconds(SecondsBetweenTries);
    }
}

// ---- the end of a session

void AutoSaveProcess::Start() {
    // Ends a loop that is still running, so that a second start does not leave two.
    Stop();
    _process = _host.Start(Process());
}

Routine AutoSaveProcess::Process() {
    while (Frequency > 0) {
        co_await Seconds(Frequency);
        // Repeated each round, so that after an abrupt end the mark is about one interval old at
        // most. A `Frequency` of 0 or less ends the loop.
        UnixTime::SetEndOfSession();
    }
}
