/*
 * Collects the requested kinds in the instance held by PushNotificationManager, in the order of
 * the calls and with repeats.
 */
#include "services/notifications/reward_notification.h"

#include "services/notifications/push_notification_manager.h"

void RewardNotification::Send(NotificationEvent notificationEvent) {
    PushNotificationManager::Rewards()._asked.push_back(notificationEvent);
}

const std::vector<NotificationEvent>& RewardNotification::Asked() {
    return PushNotificationManager::Rewards()._asked;
}
