#pragma once
#include <cmath>
#include <functional>

#include "engine/core/clock.h"
#include "engine/scene/routine.h"

/// A number that counts up or down, in counters and in the reward box.
namespace NumberRoll {

constexpr float AssigmentTime = 1.3f;

/// Shows a number between `from` and `to` in each frame, at last exactly `to`.
inline Routine LerpValue(int from, int to, float seconds, std::function<void(int)> show,
                         std::function<void()> done = {}) {
    const double start = Clock::Get().GameTime();
    for (double time = 0; time < seconds; time = Clock::Get().GameTime() - start) {
        show(int(std::lround(std::lerp(double(from), double(to), time / seconds))));
        co_await NextFrame();
    }
    show(to);
    if (done) done();
}

}  // namespace NumberRoll
