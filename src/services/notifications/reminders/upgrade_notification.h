#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "gamedata/world_name.h"
#include "services/notifications/scheduling/schedule_notification_service.h"

/// Announces the end of upgrades, once each, in whichever world they run, if the design data of the new level asks for
/// that.
class UpgradeNotification {
public:
    /// The shortest time after which a player who has just left is called back.
    static constexpr int ShortestDelay = 1200;  // seconds

    struct ActiveUpgradeParams {
        int UnitId = 0;
        std::int64_t UpgradeEndTime = 0;
        std::string NotificationText, HeaderText;  // text keys
        bool IsZone = false;
        ::WorldName WorldName{};
        WallTime::Moment AnnouncedAt{};  // if the player is not back before; 1970: not scheduled yet
    };

    explicit UpgradeNotification(ScheduleNotificationService& schedule) : _schedule(schedule) {}

    /// Remembers an upgrade whose end is to be announced, in place of the unit's earlier one.
    void AddUpgradeNotification(ActiveUpgradeParams upgrade);
    void RemoveUpgradeNotification(int unitId, WorldName world);
    void ForgetAll() { _activeUpgrades.clear(); }
    const std::vector<ActiveUpgradeParams>& ActiveUpgrades() const { return _activeUpgrades; }

    void Schedule();
    /// For developers: announces the upgrades of all buildings, or of all zones.
    void ScheduleTest(NotificationEvent kind);

private:
    ScheduleNotificationService& _schedule;
    std::vector<ActiveUpgradeParams> _activeUpgrades;
};
