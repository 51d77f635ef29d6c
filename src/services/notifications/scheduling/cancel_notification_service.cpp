/*
 * Takes notifications off the device and out of the save record. Cancelling by condition runs
 * through CancelWhere, which applies a test to one list of the record. All, and
 * AllLocalNotifications when there is nothing to keep, address the device directly. Until
 * SetDependency has supplied the record, CancelWhere does nothing and DueTimeOf finds nothing.
 */
#include "services/notifications/scheduling/cancel_notification_service.h"

#include "services/notifications/device_notifications.h"

void CancelNotificationService::All() {
    NotificationPlatform::Notifications().ClearAllDelivered();
    NotificationPlatform::Notifications().CancelAllPending();
}

void CancelNotificationService::AllSimpleNotifications() {
    CancelWhere(&PushNotificationSaveData::simpleNotifications, [](const NotificationData&) { return true; });
}

// Searches both lists, since the kind does not settle the list: TestNotification files its
// notifications under `uncanceledNotifications`, whatever their kind.
void CancelNotificationService::ByNotificationEvent(NotificationEvent notificationEvent) {
    const auto isOfKind = [=](const NotificationData& entry) { return entry.NotificationEvent == notificationEvent; };
    CancelWhere(&PushNotificationSaveData::simpleNotifications, isOfKind);
    CancelWhere(&PushNotificationSaveData::uncanceledNotifications, isOfKind);
}

std::optional<WallTime::Moment> CancelNotificationService::DueTimeOf(NotificationEvent notificationEvent) const {
    // Entries stay in the record after their time has come, until they are cancelled, so past ones
    // have to be skipped.
    const std::int64_t now = WallTime::Seconds(WallTime::Now());
    if (_saveData)
        for (const NotificationData& entry : _saveData->uncanceledNotifications)
            if (entry.NotificationEvent == notificationEvent && entry.PushTime > now)
                return WallTime::Moment(std::chrono::seconds(entry.PushTime));
    return std::nullopt;
}

void CancelNotificationService::AllLocalNotifications() {
    AllSimpleNotifications();
    // Cancels everything on the device when the record has no notification to keep, even notifications that the record
    // does not list.
    if (!_saveData || _saveData->uncanceledNotifications.empty())
        return NotificationPlatform::Notifications().CancelAllPending();
    ImminentOnes();
}

void CancelNotificationService::ImminentOnes() {
    // At 11:30 a notification for 12:00 goes and one for 12:30 stays. Those already past go too,
    // which clears them out of the record.
    const std::int64_t inAnHour = WallTime::Seconds(WallTime::Now() + std::chrono::hours(1));
    CancelWhere(&PushNotificationSaveData::uncanceledNotifications,
                [=](const NotificationData& entry) { return entry.PushTime < inAnHour; });
}

void CancelNotificationService::CancelWhere(List list, const std::function<bool(const NotificationData&)>& isMeant) {
    if (!_saveData) return;
    std::vector<NotificationData>& entries = (*_saveData).*list;
    // The device comes first, because the ids it needs are lost once the entries are erased.
    for (const NotificationData& entry : entries)
        if (isMeant(entry)) NotificationPlatform::Notifications().Cancel(entry.Id);
    std::erase_if(entries, isMeant);
}
