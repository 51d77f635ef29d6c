#include "engine/core/clock.h"

#include <ctime>

namespace {
// The longest time that one frame can take in the game. Longer frames (a breakpoint, a slow load) count as this much:
// nothing should leap across the screen.
constexpr double LongestFrame = 0.1;

double Read(clockid_t id) {
    timespec t{};
    clock_gettime(id, &t);
    return double(t.tv_sec) + double(t.tv_nsec) * 1e-9;
}
}  // namespace

Clock::Clock(Kind kind, double unixTime) : _kind(kind), _unixTime(unixTime) {
    if (kind == Kind::Stepped) return;
    _lastFrame = std::chrono::steady_clock::now();
    _machineTimeWithSleep = Read(CLOCK_BOOTTIME);
    Advance();
    _gameTime = _realTime = 0;
    _frame = 0;
}

double Clock::Precise() const {
    if (_kind == Kind::Stepped) return _realTime;
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

void Clock::Advance(double seconds) {
    if (_kind == Kind::Live) {
        const auto now = std::chrono::steady_clock::now();
        seconds = std::chrono::duration<double>(now - _lastFrame).count();
        _lastFrame = now;
        _timeWithSleep = Read(CLOCK_BOOTTIME) - _machineTimeWithSleep;
        _unixTime = Read(CLOCK_REALTIME);
        const std::time_t t = std::time_t(_unixTime);
        std::tm local{};
        localtime_r(&t, &local);
        _zoneOffset = int(local.tm_gmtoff);
    } else {
        _timeWithSleep += seconds;
        _unixTime += seconds;
    }
    _realTime += seconds;
    _realFrameTime = float(seconds);
    const double shown = _kind == Kind::Live && seconds > LongestFrame ? LongestFrame : seconds;
    _frameTime = float(shown) * TimeScale;
    _gameTime += shown * TimeScale;
    ++_frame;
}

void Clock::Sleep(double seconds) {
    if (_kind == Kind::Live) {
        // Reads the machine's time now, before the next frame: code that runs when the application comes back asks at
        // once how long it was away.
        _lastFrame = std::chrono::steady_clock::now();
        _timeWithSleep = Read(CLOCK_BOOTTIME) - _machineTimeWithSleep;
        _unixTime = Read(CLOCK_REALTIME);
        return;
    }
    _timeWithSleep += seconds;
    _unixTime += seconds;
}

void Clock::SetWall(double unixTime, int zoneOffsetSeconds) {
    _unixTime = unixTime;
    _zoneOffset = zoneOffsetSeconds;
}
