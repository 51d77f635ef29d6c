#pragma once
#include <chrono>
#include <cstdint>

#include "engine/core/current.h"

/// The clock that the whole game goes by. The application moves it once a frame; nothing else asks the operating system
/// for the time. A live clock follows the machine; a stepped one moves only as told, so that a test plays a day in a
/// moment and gets the same result every time.
class Clock : public Current<Clock> {
public:
    enum class Kind { Live, Stepped };
    /// The time at which the stepped clocks of tests begin by default: 2026-01-05 09:00 UTC, a Monday morning.
    static constexpr std::int64_t SteppedStart = 1767603600;

    explicit Clock(Kind kind = Kind::Stepped, double unixTime = double(SteppedStart));

    // Seconds since the game's start. Game time stands still while `TimeScale` is 0; real time does not.
    double GameTime() const { return _gameTime; }
    double RealTime() const { return _realTime; }
    /// The length of the current frame in seconds of game time and of real time.
    float FrameTime() const { return _frameTime; }
    float RealFrameTime() const { return _realFrameTime; }
    std::int64_t Frame() const { return _frame; }
    float TimeScale = 1;

    /// The device's time in seconds since 1970 (UTC), which the player may set wrong, and the offset of the device's
    /// time zone.
    double UnixTime() const { return _unixTime; }
    int ZoneOffsetSeconds() const { return _zoneOffset; }
    /// Seconds since the game's start, including those during which the device slept. Never jumps, even when the player
    /// changes the device's time.
    double TimeWithSleep() const { return _timeWithSleep; }

    /// The exact time in seconds, which also goes on within a frame, to cut long work into pieces. A stepped clock
    /// stands still within a frame: work is then done in one go.
    double Precise() const;

    /// Begins the next frame. A live clock takes the machine's time; a stepped clock moves by `seconds`.
    void Advance(double seconds = 0);
    /// Called when the application comes back to the screen: game and real time have stood still meanwhile, the
    /// device's time and time with sleep went on. `seconds` tells a stepped clock how long the application was away.
    void Sleep(double seconds);
    void SetWall(double unixTime, int zoneOffsetSeconds);
    bool IsLive() const { return _kind == Kind::Live; }

private:
    Kind _kind;
    double _gameTime = 0, _realTime = 0, _unixTime, _timeWithSleep = 0;
    float _frameTime = 0, _realFrameTime = 0;
    std::int64_t _frame = 0;
    int _zoneOffset = 0;
    std::chrono::steady_clock::time_point _lastFrame;
    double _machineTimeWithSleep = 0;
};

/// Measures how long something takes, by the application's clock.
class Stopwatch {
public:
    Stopwatch() : _start(Clock::Get().Precise()) {}
    double Seconds() const { return Clock::Get().Precise() - _start; }
    void Restart() { _start = Clock::Get().Precise(); }

private:
    double _start;
};
