#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "gamedata/world_name.h"
#include "services/notifications/scheduling/schedule_notification_service.h"

/// Announces the end of each upgrade whose level asks for that once, in whichever world it runs.
class UpgradeNotification {
public:
    /// A player who has just left is not called back sooner.
    static constexpr int ShortestDelay = 1200;  // seconds

    struct ActiveUpgradeParams {
        int UnitId = 0;
        std::int64_t UpgradeEndTime = 0;
        std::string NotificationText, HeaderText;  // text keys
        bool IsZone = false;
        ::WorldName WorldName{};
        WallTime::Moment AnnouncedAt{};  // unless the player is back before; not yet in 1970
    };

    explicit UpgradeNotification(ScheduleNotificationService& schedule) : _schedule(schedule) {}

    /// In place of the unit's earlier one.
    void AddUpgradeNotification(ActiveUpgradeParams upgrade);
    void RemoveUpgradeNotification(int unitId, WorldName world);
    void ForgetAll() { _activeUpgrades.clear(); }
    const std::vector<ActiveUpgradeParams>& ActiveUpgrades() const { return _activeUpgrades; }

    void Schedule();
    /// Of all buildings, or of all zones.
    void ScheduleTest(NotificationEvent kind);

private:
    ScheduleNotificationService& _schedule;
    std::vector<ActiveUpgradeParams> _activeUpgrades;
};
