/*
 * Keeps the data of timers and tickers in `_timers`, which owns it, while callers get references
 * that can become empty. A timer waits in a routine of its own, is then taken off the list and
 * calls back; a ticker hangs on `_onTick` until it is stopped. Timers stopped by their unit can be
 * set aside in `_stopedTimerCoroutines` and go on later. After a pause of the application the
 * running waits are worked out anew from `UnixTime`.
 */
#include "server/time/timer.h"

#include <algorithm>

#include "engine/app/application.h"
#include "engine/core/log.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/lifecycle/world_news.h"
#include "server/time/unix_time.h"

void Timer::OnCreate() {
    // Does without an application in tests of single parts, which raise the timer's tick by themselves.
    if (Application::Exists()) Application::Get().Tick.Subscribe(this, [this] { _onTick.Raise(); });
}

// ---- the lists of timers

std::unique_ptr<Timer::TimerData> Timer::Take(Timers& timers, const TimerData* timer) {
    // Finds the entry by its address. The caller then owns the data, or gets null if the list does
    // not have it.
    const auto found = std::ranges::find(timers, timer, &std::unique_ptr<TimerData>::get);
    if (found == timers.end()) return nullptr;
    std::unique_ptr<TimerData> taken = std::move(*found);
    timers.erase(found);
    return taken;
}

template <class Condition>
Timer::Timers Timer::TakeIf(Timers& timers, Condition condition) {
    // Both the timers that stay and those that are taken keep their order.
    const auto rest =
        std::stable_partition(timers.begin(), timers.end(), [&](const auto& timer) { return !condition(*timer); });
    Timers taken;
    std::move(rest, timers.end(), std::back_inserter(taken));
    timers.erase(rest, timers.end());
    return taken;
}

// Ends the wait or the subscription, but leaves the data to whoever owns it.
void Timer::Stop(TimerData& timer) {
    timer.CoroutineInProgress.Stop();
    if (timer.Type == TimerType::Ticker) _onTick.Unsubscribe(timer.Tick);
}

// ---- single timers

Ref<Timer::TimerData> Timer::StartTimer(const Watched* owner, std::function<void()> callback, float waitTime,
                                        int unitId) {
    Timer& timer = Instance();
    // The data has its own place on the heap, so its address holds when the entry moves to another
    // list.
    TimerData& data = *timer._timers.emplace_back(std::make_unique<TimerData>());
    data.UnitId = unitId;
    data.Callback = std::move(callback);
    data.Unit = owner;
    data.WaitTime = waitTime;
    timer.Wait(data);
    return &data;
}

Ref<Timer::TimerData> Timer::StartTicker(int unitId, std::function<void()> action, const Watched* owner) {
    Timer& timer = Instance();
    TimerData& data = *timer._timers.emplace_back(std::make_unique<TimerData>());
    data.Type = TimerType::Ticker;
    data.UnitId = unitId;
    data.Unit = owner;
    // With an owner, the subscription also ends when the owner is gone; without one, only when the
    // ticker is stopped.
    data.Tick = owner ? timer._onTick.Subscribe(owner, std::move(action)) : timer._onTick.Subscribe(std::move(action));
    return &data;
}

/// Ends the timer's wait, but keeps its data, which is deleted with the other timers of its owner or unit.
void Timer::StopTimer(const Ref<TimerData>& timer) {
    if (timer) timer->CoroutineInProgress.Stop();
}

void Timer::StopTicker(const Ref<TimerData>& ticker) {
    if (!ticker) return;
    Instance().Stop(*ticker);
    Take(Instance()._timers, ticker.Get());
}

void Timer::Wait(TimerData& timer) {
    // Noted so that `GoOn` can tell later how much of the wait has passed by the game's clock.
    timer.OnCoroutineStartTime = UnixTime::NowTime();
    timer.CoroutineInProgress = Start(WaitProcess(&timer));
}

Routine Timer::WaitProcess(Ref<TimerData> timer) {
    co_await RealSeconds(timer->WaitTime);
    // The reference is empty if the data was deleted during the wait.
    if (timer) Instance().Finish(Take(Instance()._timers, timer.Get()));
}

// Owns the timer, so the data lives until the callback has returned. A timer whose owner is gone
// ends without a callback and without `TimeOver`.
void Timer::Finish(std::unique_ptr<TimerData> timer) {
    // The timer was taken off the lists before this call, as its callback may stop all timers of the same unit.
    if (!timer || timer->Unit.IsLost() || !timer->Callback) return;
    try {
        timer->Callback();
    } catch (const std::exception& e) {
        Log::Error("what a timer has called failed: {}", e.what());
    }
    // Also raised when the callback has thrown, since the time is over all the same.
    WorldNews::Get().TimeOver.Raise();
}

// Expects a timer that is stopped and on no list. Of a wait of 60 seconds, 15 are left if 45 have
// passed, counting time spent set aside; after 70 it finishes at once.
void Timer::GoOn(std::unique_ptr<TimerData> timer) {
    const float elapsed = float(UnixTime::NowTime() - timer->OnCoroutineStartTime);
    if (timer->WaitTime <= elapsed) return Finish(std::move(timer));
    timer->WaitTime -= elapsed;
    Wait(*_timers.emplace_back(std::move(timer)));
}

// ---- all timers of an owner or a unit

void Timer::RemoveCallbacks(const Watched* owner) {
    // A null owner removes nothing, so timers started without one are left alone.
    if (!owner) return;
    const Timers gone = TakeIf(Instance()._timers, [&](const TimerData& timer) { return timer.Unit == owner; });
    for (const auto& timer : gone) Instance().Stop(*timer);
}

void Timer::StopTimersByUnitId(int id, bool isNeedRestoring) {
    Timer& timer = Instance();
    for (auto& taken : TakeIf(timer._timers, [&](const TimerData& one) { return one.UnitId == id; })) {
        // Has to be read before `Stop`, which ends the wait. Tickers do not wait, so they are
        // deleted rather than set aside.
        const bool isWaiting = taken->CoroutineInProgress.IsRunning();
        timer.Stop(*taken);
        if (isWaiting && isNeedRestoring) timer._stopedTimerCoroutines.push_back(std::move(taken));
    }
}

void Timer::RestartTimersByUnitId(int id) {
    Timer& timer = Instance();
    for (auto& parked : TakeIf(timer._stopedTimerCoroutines, [&](const TimerData& one) { return one.UnitId == id; }))
        timer.GoOn(std::move(parked));
}

// ---- when the application leaves the screen and comes back

void Timer::SetOnPauseEnterTime() {
    Instance()._onPauseEnterTime = UnixTime::NowTime();
}

void Timer::RecalculateTimers() {
    UnixTime::CatchUp();
    Timer& timer = Instance();
    // The exchange also clears the noted time. If the clock has not moved since the pause, the
    // waits are still right.
    if (UnixTime::NowTime() == std::exchange(timer._onPauseEnterTime, 0)) return;
    // While the world is loading, the reckoning is put off, as it may run callbacks at once.
    if (!PlayState::Exists() || !PlayState::IsLoading()) return timer.ReckonAnew();
    // Takes back an earlier subscription, so several returns during one loading do not add up.
    PlayState::OnWorldLoaded().Unsubscribe(&timer);
    PlayState::OnWorldLoaded().Subscribe(&timer, [&timer] { timer.ReckonAnew(); });
}

void Timer::ReckonAnew() {
    // Goes through the timers one by one, since a callback may stop or set aside later ones.
    std::vector<Ref<TimerData>> waiting;
    for (const auto& one : _timers) waiting.emplace_back(one.get());
    for (const Ref<TimerData>& one : waiting) {
        // Passes over timers that an earlier callback has deleted, and tickers and stopped timers,
        // which have no running wait.
        if (!one || !one->CoroutineInProgress.IsRunning()) continue;
        // The old wait must end first, because `GoOn` starts a new one or finishes the timer.
        one->CoroutineInProgress.Stop();
        GoOn(Take(_timers, one.Get()));
    }
}
