#pragma once
#include "services/notifications/reminders/notification_service.h"
#include "services/notifications/scheduling/cancel_notification_service.h"
#include "services/notifications/scheduling/schedule_notification_service.h"

/// The service through which the rest of the game schedules and cancels notifications:
/// `PushNotificationManager::Local()`.
class LocalNotificationService {
public:
    NotificationService& Notification() { return _notification; }
    CancelNotificationService& Cancel() { return _cancel; }
    ScheduleNotificationService& Schedule() { return _schedule; }

    void SetDependency(PushNotificationSaveData& saveData) {
        _cancel.SetDependency(saveData);
        _schedule.SetDependency(saveData);
    }
    void Initialize() { _notification.Initialize(); }

    /// Called when the game leaves the screen: schedules notifications of what gets ready while the player is away, in
    /// place of the earlier ones.
    void SetPushNotification() {
        _cancel.AllSimpleNotifications();
        _notification.Schedule();
    }

private:
    CancelNotificationService _cancel;
    ScheduleNotificationService _schedule;
    NotificationService _notification{_cancel, _schedule};
};
