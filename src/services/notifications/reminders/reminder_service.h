#pragma once
#include "services/notifications/scheduling/cancel_notification_service.h"
#include "services/notifications/scheduling/schedule_notification_service.h"

/// Schedules the reminders whose texts come from design data. A table in the source has each kind's hour, category and
/// list.
class ReminderService {
public:
    using Id = ScheduleNotificationService::Id;
    ReminderService(CancelNotificationService& cancel, ScheduleNotificationService& schedule)
        : _cancel(cancel), _schedule(schedule) {}

    /// Schedules a reminder of a kind that has an hour of its own, in place of an earlier one. Its day is counted from
    /// today or from `day`. The reminder never comes before `earliest`, when what it tells of is there.
    void Send(NotificationEvent kind) { Send(kind, WallTime::Now()); }
    void Send(NotificationEvent kind, WallTime::Moment day, WallTime::Moment earliest = {});
    /// Schedules a reminder of a kind that has no hour of its own, for the end of something in Unix seconds.
    Id SendAt(NotificationEvent kind, std::int64_t time);

    static bool Knows(NotificationEvent kind);
    Id SendTest(NotificationEvent kind);

private:
    CancelNotificationService& _cancel;
    ScheduleNotificationService& _schedule;
};
