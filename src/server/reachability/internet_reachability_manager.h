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

/// Knows whether the game server can be reached. Nobody is asked before it is verified, so whoever needs the server
/// verifies first:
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

    /// `full` also finds out whose fault it is when the server does not answer. Who asks while somebody else's check is
    /// under way waits for that one, unless the phone has slept since. A load, which asks before each of its steps, takes
    /// a success of the last seconds for an answer.
    static Routine Verification(bool throwException, bool full);
    /// A request has got no answer: the next one who asks wants to know it.
    static void Doubt() {
        if (Instance()) Instance()->_checkedAt = 0;
    }
    /// Verifies, then calls one of the two.
    static Routine CheckConnection(std::function<void()> onComplete, std::function<void()> onFail = {},
                                   bool throwException = true, bool full = true);
    /// The same without waiting for it.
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
    bool _isFull = false;   // what the current check has to find out
    SleepWatch _watch;      // since it began
    double _checkedAt = 0;  // its end, in real time; 0 when it no longer counts
};
