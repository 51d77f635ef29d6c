#pragma once
#include "services/notifications/scheduling/schedule_notification_service.h"

/// Schedules the reminders whose texts come from design data. A table knows each kind's hour, category and list.
class ReminderService {
public:
    using Id = ScheduleNotificationService::Id;
    explicit ReminderService(ScheduleNotificationService& schedule) : _schedule(schedule) {}

    /// One more of a kind that has its hour, counted from today or from that day.
    void Send(NotificationEvent kind) { Send(kind, WallTime::Now()); }
    void Send(NotificationEvent kind, WallTime::Moment day);
    /// Of a kind that has none, for the end of something in Unix seconds.
    Id SendAt(NotificationEvent kind, std::int64_t time);

    static bool Knows(NotificationEvent kind);
    Id SendTest(NotificationEvent kind);

private:
    ScheduleNotificationService& _schedule;
};
