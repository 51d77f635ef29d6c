#pragma once

/// The rules of the calendar in which the player ticks off a day at each visit. Its count begins at 1, and the check-in
/// that brings it to `DaysCount` pays the world's prize and ends the calendar.
namespace CalendarService {

constexpr int DaysCount = 30;

/// The sid of the calendar's prize in the current world; 0 where there is none.
int RewardId();
bool IsRunning();
/// Whether a day of the calendar can be ticked off now.
bool InteractEnabled();
/// Ticks off today in the calendar, if allowed, and answers whether it was. The prize and the count are stored
/// together.
[[nodiscard]] bool CheckIn();

}  // namespace CalendarService
