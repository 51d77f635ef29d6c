/*
 * Runs the check-in calendar on the count held by `UserManager`, with no state of its own:
 * `InteractEnabled` gates `CheckIn`, which raises the count, reports it and calls `Take` once the
 * calendar has ended.
 */
#include "ui/main/navigation/gifts/calendar_service.h"

#include "economy/account/user_manager.h"
#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "economy/stock/stock_manager.h"
#include "world/world_manager.h"

namespace CalendarService {
namespace {

void Take() {
    StockManager::Transaction().Add({.Materials = {{RewardId(), 1}}, .IsUnlimited = true});
    UserManager::IncrementCalendarCountdown();
}

}  // namespace

int RewardId() {
    constexpr std::pair<WorldName, int> Prizes[] = {
        {WorldName::Brannock, 5385}, {WorldName::ReraDed, 5408}, {WorldName::VavoveduvIriz, 6546}};
    for (const auto& [world, sid] : Prizes)
        if (world == WorldManager::CurrentWorldName()) return sid;
    return 0;
}

bool IsRunning() {
    return UserManager::CalendarCountdown() < DaysCount;
}

bool InteractEnabled() {
    return IsRunning() && RewardId() != 0 && UserManager::CheckCalendarCountdown();
}

// The last day moves the count twice: from 29 the check-in makes 30 and reports that, then `Take`
// pays the prize and counts once more, to 31.
bool CheckIn() {
    if (!InteractEnabled()) return false;
    UserManager::IncrementCalendarCountdown();
    EventListener::OnDataUpdate(SimpleEventData(EventType::MarkCalendar, UserManager::CalendarCountdown()));
    if (!IsRunning()) Take();
    return true;
}

}  // namespace CalendarService
