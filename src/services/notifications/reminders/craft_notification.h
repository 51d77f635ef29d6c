#pragma once
#include <cstdint>
#include <vector>

#include "gamedata/world_name.h"
#include "services/notifications/reminders/reminder_service.h"

/// Tells the player when the last of several long crafts (the production of goods) is done: once for the fields, and
/// once for all other buildings.
class CraftNotification {
public:
    static constexpr int ShortestCraft = 300;  // seconds
    static constexpr std::size_t FewestCrafts = 4;

    CraftNotification(NotificationEvent kind, ReminderService& reminders) : _kind(kind), _reminders(reminders) {}

    /// Remembers a craft that has begun in a building of the current world.
    void Follow(int unitId, int formulaId);
    void Forget(int unitId);
    void ForgetAll() { _allActiveCrafts.clear(); }

    void Schedule();
    void ScheduleTest() { _notificationId = _reminders.SendTest(_kind); }

private:
    struct ActiveCraftParams {
        int UnitId;
        WorldName World;
        std::int64_t CraftEndTime;
    };

    NotificationEvent _kind;
    ReminderService& _reminders;
    std::vector<ActiveCraftParams> _allActiveCrafts;
    ReminderService::Id _notificationId;
};
