#pragma once
#include "engine/core/clock.h"

/// Notices whether the device has slept, or the game was away, since the watch was made. No connection outlives a
/// sleep, and an earlier answer may be a night old:
///
///     const SleepWatch watch;
///     const HttpResult answer = co_await Http::Get(url);
///     if (watch.HasSlept()) ...
class SleepWatch {
public:
    bool HasSlept() const { return Slept() > _before + Jitter; }

private:
    static constexpr double Jitter = 0.5;  // seconds, since the two clocks are read one after the other
    static double Slept() { return Clock::Get().TimeWithSleep() - Clock::Get().RealTime(); }

    double _before = Slept();
};
