#pragma once
#include "services/notifications/scheduling/cancel_notification_service.h"
#include "services/notifications/scheduling/schedule_notification_service.h"

/// Schedules the reminders whose texts come from design data. For each kind, a table in the source file has the hour,
/// the category, and the list of the record in which the reminder is kept.
class ReminderService {
public:
    using Id = ScheduleNotificationService::Id;
    ReminderService(CancelNotificationService& cancel, ScheduleNotificationService& schedule)
        : _cancel(cancel), _schedule(schedule) {}

    /// Schedules a reminder of a kind that comes at a fixed hour, in place of an earlier one, on a day counted from
    /// today or from `day`. The reminder never comes before `earliest`, when what it tells of is ready.
    void Send(NotificationEvent kind) { Send(kind, WallTime::Now()); }
    void Send(NotificationEvent kind, WallTime::Moment day, WallTime::Moment earliest = {});
    /// Schedules a reminder of a kind without a fixed hour, for the time at which something ends (Unix seconds).
    Id SendAt(NotificationEvent kind, std::int64_t time);

    static bool Knows(NotificationEvent kind);
    Id SendTest(NotificationEvent kind);

private:
    CancelNotificationService& _cancel;
    ScheduleNotificationService& _schedule;
};
