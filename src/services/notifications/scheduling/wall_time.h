#pragma once
#include <algorithm>
#include <chrono>
#include <cstdint>

#include "engine/core/clock.h"

/// The device's time in the player's zone, by which all notifications are due.
namespace WallTime {

using Moment = std::chrono::local_time<std::chrono::milliseconds>;

inline Moment Now() {
    const std::chrono::duration<double> seconds(Clock::Get().UnixTime() + Clock::Get().ZoneOffsetSeconds());
    return Moment(std::chrono::floor<std::chrono::milliseconds>(seconds));
}

constexpr Moment OnDayOf(Moment moment, std::chrono::minutes timeOfDay) {
    return std::chrono::floor<std::chrono::days>(moment) + timeOfDay;
}

/// Moves a moment between 23:00 and 08:00 to the morning, so that nobody is woken.
constexpr Moment AfterNight(Moment moment) {
    using namespace std::chrono_literals;
    if (moment >= OnDayOf(moment, 23h)) return OnDayOf(moment + 24h, 8h);
    return std::max(moment, OnDayOf(moment, 8h));
}

/// Returns a moment as the save keeps it, in seconds.
constexpr std::int64_t Seconds(Moment moment) {
    return std::chrono::floor<std::chrono::seconds>(moment).time_since_epoch().count();
}

}  // namespace WallTime
