#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "foundation/scene/singletons.h"
#include "server/time/tick_event.h"

/// The game's heartbeat, and the timers that call back after some seconds. Timers go on while the application is away:
/// when it returns, they are reckoned anew from `UnixTime::NowTime`.
///
///     Timer::OnTick().Subscribe(this, [this] { ShowTimeLeft(); });
///     Timer::StartTimer(this, [this] { Finish(); }, left, unit.Id);
///
/// A timer that has an owner ends with that owner.
class Timer : public MonoSingleton<Timer> {
public:
    enum class TimerType { Coroutine, Ticker };
    struct TimerData : Watched {
        TimerType Type = TimerType::Coroutine;
        int UnitId = 0;
        std::function<void()> Callback;
        Ref<const Watched> Unit;  // the owner
        float WaitTime = 0;       // seconds still to go at `OnCoroutineStartTime`
        std::int64_t OnCoroutineStartTime = 0;
        RoutineHandle CoroutineInProgress;
        Subscription Tick = 0;
    };

    /// Raised every real second.
    static TickEvent& OnTick() { return Instance()._onTick; }

    static Ref<TimerData> StartIn(std::function<void()> callback, float waitTime) {
        return StartTimer(nullptr, std::move(callback), waitTime, 0);
    }
    static Ref<TimerData> StartTimer(const Watched* owner, std::function<void()> callback, float waitTime, int unitId);
    /// Stops a timer. Harmless when its callback has already run.
    static void StopTimer(const Ref<TimerData>& timer);
    static void RemoveCallbacks(const Watched* owner);

    /// Calls `action` every second until the ticker or all timers of the unit are stopped.
    static Ref<TimerData> StartTicker(int unitId, std::function<void()> action, const Watched* owner = nullptr);
    static void StopTicker(const Ref<TimerData>& ticker);

    /// Stops all timers of a unit (such as a building) that is being moved or changed. With `isNeedRestoring`, they can
    /// go on later, and the time in between counts.
    static void StopTimersByUnitId(int id, bool isNeedRestoring);
    static void RestartTimersByUnitId(int id);

    /// Notes when the application leaves the screen, so that `RecalculateTimers` knows whether time has passed.
    static void SetOnPauseEnterTime();
    /// Called when the application is back on the screen, or the clock was wrong. Timers that are due by now call back
    /// at once, or at the end of a load.
    static void RecalculateTimers();

    /// Calls back after `waitTime` seconds of game time, which may stand still.
    template <class T>
    static Routine WaitCoroutine(std::function<void(T)> callback, T parameter, float waitTime) {
        co_await Seconds(waitTime);
        callback(std::move(parameter));
    }

protected:
    void OnCreate() override;

private:
    using Timers = std::vector<std::unique_ptr<TimerData>>;

    static std::unique_ptr<TimerData> Take(Timers& timers, const TimerData* timer);
    /// Takes the timers that meet `condition` off a list, and returns them.
    template <class Condition>
    static Timers TakeIf(Timers& timers, Condition condition);
    void Stop(TimerData& timer);
    void Wait(TimerData& timer);
    void Finish(std::unique_ptr<TimerData> timer);
    void GoOn(std::unique_ptr<TimerData> timer);
    static Routine WaitProcess(Ref<TimerData> timer);
    void ReckonAnew();

    TickEvent _onTick;
    Timers _timers, _stopedTimerCoroutines;
    std::int64_t _onPauseEnterTime = 0;
};
