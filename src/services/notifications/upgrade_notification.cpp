/*
 * Keeps at most one upgrade reminder for each unit, in the list that
 * `PushNotificationManager::Upgrades()` holds.
 */
#include "services/notifications/upgrade_notification.h"

#include "services/notifications/push_notification_manager.h"

const std::vector<UpgradeNotification::Reminder>& UpgradeNotification::Reminders() {
    return PushNotificationManager::Upgrades()._reminders;
}

void UpgradeNotification::AddUpgradeNotification(int unitId, int upgradeEndTime, std::string notificationText,
                                                 std::string headerText, bool isZone, WorldName currentWorldName) {
    // Removing first makes a second call for the same unit replace its reminder, which then moves
    // to the end of the list.
    RemoveUpgradeNotification(unitId);
    PushNotificationManager::Upgrades()._reminders.push_back(
        {unitId, upgradeEndTime, std::move(notificationText), std::move(headerText), isZone, currentWorldName});
}

void UpgradeNotification::RemoveUpgradeNotification(int unitId) {
    // Does nothing for a unit without a reminder.
    std::erase_if(PushNotificationManager::Upgrades()._reminders,
                  [&](const Reminder& reminder) { return reminder.UnitId == unitId; });
}
