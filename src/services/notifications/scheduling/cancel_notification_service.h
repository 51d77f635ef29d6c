#pragma once
#include <functional>
#include <optional>

#include "services/notifications/push_notification_save_data.h"
#include "services/notifications/scheduling/wall_time.h"

/// Takes notifications off the device and out of the record, which the next regular saving writes.
class CancelNotificationService {
public:
    void SetDependency(PushNotificationSaveData& saveData) { _saveData = &saveData; }

    /// The city is gone that they were about: all pending and all delivered ones. The record stays as it is.
    void All();
    void AllSimpleNotifications();
    void ByNotificationEvent(NotificationEvent notificationEvent);
    /// When the next uncanceled one of that kind comes; nothing when there is none.
    std::optional<WallTime::Moment> DueTimeOf(NotificationEvent notificationEvent) const;
    /// The player is here: only uncanceled ones stay, and only those that are an hour or more away.
    void AllLocalNotifications();
    /// The uncanceled ones of the next hour, in which he needs no reminder.
    void ImminentOnes();

private:
    using List = std::vector<NotificationData> PushNotificationSaveData::*;
    void CancelWhere(List list, const std::function<bool(const NotificationData&)>& isMeant);

    Ref<PushNotificationSaveData> _saveData;
};
