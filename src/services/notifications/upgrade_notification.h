#pragma once
#include <string>
#include <vector>

#include "gamedata/world_name.h"

/// The long upgrades of whose end the player is to be reminded. `PushNotificationManager` keeps it.
// TODO: notifications: save the reminders, and schedule them when the game leaves the screen.
class UpgradeNotification {
public:
    struct Reminder {
        int UnitId = 0, UpgradeEndTime = 0;
        std::string NotificationText, HeaderText;  // text keys
        bool IsZone = false;
        ::WorldName WorldName{};
    };
    static const std::vector<Reminder>& Reminders();

    /// In place of the unit's earlier one.
    static void AddUpgradeNotification(int unitId, int upgradeEndTime, std::string notificationText,
                                       std::string headerText, bool isZone, WorldName currentWorldName);
    static void RemoveUpgradeNotification(int unitId);

private:
    std::vector<Reminder> _reminders;
};
