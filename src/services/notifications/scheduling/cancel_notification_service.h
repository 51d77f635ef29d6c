#pragma once
#include <functional>
#include <optional>

#include "services/notifications/push_notification_save_data.h"
#include "services/notifications/scheduling/wall_time.h"

/// Cancels notifications: takes them off the device and out of the record, which the next regular saving writes.
class CancelNotificationService {
public:
    void SetDependency(PushNotificationSaveData& saveData) { _saveData = &saveData; }

    /// Takes all pending and delivered notifications off the device, since their city is gone. The record stays as it
    /// is.
    void All();
    void AllSimpleNotifications();
    void ByNotificationEvent(NotificationEvent notificationEvent);
    /// When the next notification of this kind in the record's list `uncanceledNotifications` comes; nothing when there
    /// is none.
    std::optional<WallTime::Moment> DueTimeOf(NotificationEvent notificationEvent) const;
    /// Cancels what a player who is back need not be told: everything but the notifications in the list
    /// `uncanceledNotifications` that are an hour or more away.
    void AllLocalNotifications();
    /// Cancels the notifications in the list `uncanceledNotifications` that are due in the next hour: a player who is
    /// back needs no reminder.
    void ImminentOnes();

private:
    using List = std::vector<NotificationData> PushNotificationSaveData::*;
    void CancelWhere(List list, const std::function<bool(const NotificationData&)>& isMeant);

    Ref<PushNotificationSaveData> _saveData;
};
