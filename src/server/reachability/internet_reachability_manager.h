#pragma once
#include <functional>

#include "engine/core/fields.h"

#include "foundation/failures/exceptions.h"
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"
#include "server/time/sleep_watch.h"

enum class NetStatus { Offline, PendingVerification, Online };
inline auto Names(NetStatus) {
    using enum NetStatus;
    return EnumNames<NetStatus>{{"Offline", Offline}, {"PendingVerification", PendingVerification}, {"Online", Online}};
}
inline auto Names(NetVerificationResult) {
    using enum NetVerificationResult;
    return EnumNames<NetVerificationResult>{
        {"Success", Success},       {"UnidentifiedError", UnidentifiedError}, {"NoMedia", NoMedia},
        {"NoInternet", NoInternet}, {"ServerNotReach", ServerNotReach},       {"OutOfService", OutOfService}};
}

/// Knows whether the last check has reached the game server. Code that needs the server lets it check first:
///
///     co_await InternetReachabilityManager::Verification(true, true);      // a failure shows its window
///     if (InternetReachabilityManager::IsOnline()) ...
class InternetReachabilityManager final : public Representative<InternetReachabilityManager>, public IManager {
public:
    static NetStatus Status() { return Instance() ? Instance()->_status : NetStatus::Offline; }
    static NetVerificationResult LastCheckResult() {
        return Instance() ? Instance()->_lastCheckResult : NetVerificationResult::NoMedia;
    }
    static bool IsOnline();

    /// Checks whether the game server answers; `full` also finds out whose fault it is when it does not. Waits for a
    /// check that is already under way, unless the phone has slept since. During a load, which asks before each of its
    /// steps, a success of the last few seconds is enough.
    static Routine Verification(bool throwException, bool full);
    /// Called when a request has got no answer, so that the next `Verification` checks again.
    static void Doubt() {
        if (Instance()) Instance()->_checkedAt = 0;
    }
    static Routine CheckConnection(std::function<void()> onComplete, std::function<void()> onFail = {},
                                   bool throwException = true, bool full = true);
    /// Runs `CheckConnection` without waiting for it.
    static void CheckServerConnection(std::function<void()> onComplete, std::function<void()> onFail = {},
                                      bool throwException = true, bool full = true);
    /// Asks an address that answers "OK" while the server is in service. `Verification` does not use it.
    static Task<NetVerificationResult> VerifyServerByTestWord(std::string testUrl);

    Routine Load(GameState state) override;

private:
    Routine Verify();
    bool HasJustSucceeded() const;
    Routine CheckServerTime();
    Routine CheckInternet();

    NetStatus _status = NetStatus::Offline;
    NetVerificationResult _lastCheckResult = NetVerificationResult::NoMedia;
    RoutineHandle _check;
    bool _isFull = false;   // the current check also finds out whose fault a failure is
    SleepWatch _watch;      // set when the last check began
    double _checkedAt = 0;  // when the last check ended, in real time; 0 when its result no longer counts
};
