#pragma once
#include <functional>
#include <optional>

#include "services/notifications/push_notification_save_data.h"
#include "services/notifications/scheduling/wall_time.h"

/// Takes notifications off the device and out of the record, which the next regular saving writes.
class CancelNotificationService {
public:
    void SetDependency(PushNotificationSaveData& saveData) { _saveData = &saveData; }

    /// Takes all pending and delivered notifications off the device, since the city that they were about is gone. The
    /// record stays as it is.
    void All();
    void AllSimpleNotifications();
    void ByNotificationEvent(NotificationEvent notificationEvent);
    /// Returns when the next notification of this kind comes from the record's uncanceled list; nothing when there is
    /// none.
    std::optional<WallTime::Moment> DueTimeOf(NotificationEvent notificationEvent) const;
    /// Cancels what a player who is back need not be told. Only notifications on the uncanceled list stay, and only
    /// those that are an hour or more away.
    void AllLocalNotifications();
    /// Cancels the notifications on the uncanceled list that are due in the next hour, in which the player needs no
    /// reminder.
    void ImminentOnes();

private:
    using List = std::vector<NotificationData> PushNotificationSaveData::*;
    void CancelWhere(List list, const std::function<bool(const NotificationData&)>& isMeant);

    Ref<PushNotificationSaveData> _saveData;
};
