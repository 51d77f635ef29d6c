#pragma once
#include <chrono>
#include <cstdint>

#include "engine/core/current.h"

/// All time in the game. The application moves it once a frame; nothing else asks the operating system. A live clock
/// follows the machine, a stepped one moves only as it is told, so that a test plays a day in a moment and gets the
/// same result every time.
class Clock : public Current<Clock> {
public:
    enum class Kind { Live, Stepped };
    /// 2026-01-05 09:00 UTC, a Monday morning: where stepped clocks begin unless told otherwise.
    static constexpr std::int64_t SteppedStart = 1767603600;

    explicit Clock(Kind kind = Kind::Stepped, double unixTime = double(SteppedStart));

    // Seconds since the start. Game time stands still while `TimeScale` is 0; real time never does.
    double GameTime() const { return _gameTime; }
    double RealTime() const { return _realTime; }
    /// Length of the current frame in game and in real time, and the game time smoothed over the last frames.
    float FrameTime() const { return _frameTime; }
    float RealFrameTime() const { return _realFrameTime; }
    float SmoothFrameTime() const { return _smoothFrameTime; }
    std::int64_t Frame() const { return _frame; }
    float TimeScale = 1;

    /// Wall time in UTC seconds since 1970, which the player may set wrong, and the device's zone.
    double UnixTime() const { return _unixTime; }
    int ZoneOffsetSeconds() const { return _zoneOffset; }
    /// Seconds since some moment before the start; goes on while the device sleeps and never jumps.
    double TimeWithSleep() const { return _timeWithSleep; }

    /// The time within a frame, to cut long work by. A stepped clock stands still: work then ends in one go.
    double Precise() const;

    /// Begins the next frame. A live clock takes the machine's time; `seconds` moves a stepped one.
    void Advance(double seconds = 0);
    /// The application was away until now: game and real time stood, wall time and time with sleep went on. A stepped
    /// clock has to be told for how long.
    void Sleep(double seconds);
    void SetWall(double unixTime, int zoneOffsetSeconds);
    bool IsLive() const { return _kind == Kind::Live; }

private:
    Kind _kind;
    double _gameTime = 0, _realTime = 0, _unixTime, _timeWithSleep = 0;
    float _frameTime = 0, _realFrameTime = 0, _smoothFrameTime = 0;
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
