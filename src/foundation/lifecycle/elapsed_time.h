#pragma once
#include <fmt/format.h>

#include "engine/core/clock.h"

/// How long a step of a load has taken, as the log shows it: "00:00:01.2500000".
inline std::string ElapsedTime(double seconds = 0) {
    const int minutes = int(seconds / 60);
    return fmt::format("{:02}:{:02}:{:010.7f}", minutes / 60, minutes % 60, seconds - minutes * 60);
}
inline std::string ElapsedTime(const Stopwatch& watch) {
    return ElapsedTime(watch.Seconds());
}
