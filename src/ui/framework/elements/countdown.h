#pragma once
#include <cstdint>
#include <functional>

#include "engine/core/event.h"
#include "engine/scene/component.h"

/// Shows the time until a deadline in the label on its object, as "01:02:05"; whole days are left out.
class Countdown : public Component {
public:
    /// Counts down until `Stop`, whether the label is seen or not. `onOver` is called once, at the first tick without
    /// time left.
    void Run(std::int64_t endTime, std::function<void()> onOver = {});
    /// Shows a duration that does not run down.
    void Show(int seconds);
    void Stop();

private:
    void Write(std::int64_t endTime) const;
    void Tick();

    std::int64_t _endTime = 0;
    std::function<void()> _onOver;
    Subscription _tick = 0;
};
