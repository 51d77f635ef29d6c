#pragma once
#include "engine/core/clock.h"

/// Spreads long work over several frames, so that the screen goes on moving:
///
///     if (slice.IsOver()) co_await NextFrame();
class FrameSlice {
public:
    /// `secondsInAFrame` is how much of each frame the work may take; by default as much as a loading screen can spare.
    explicit FrameSlice(double secondsInAFrame = 0.02) : _secondsInAFrame(secondsInAFrame) {}

    bool IsOver() {
        if (Clock::Get().Frame() != _frame) *this = FrameSlice(_secondsInAFrame);
        return _watch.Seconds() >= _secondsInAFrame;
    }

private:
    double _secondsInAFrame;
    std::int64_t _frame = Clock::Get().Frame();
    Stopwatch _watch;
};
