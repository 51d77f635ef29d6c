#pragma once
#include "services/notifications/reminders/reminder_service.h"
#include "services/notifications/reminders/unit_service.h"

/// Decides of what the player is reminded: his buildings, coming sales, timed gifts, and the game itself.
class NotificationService : public Watched {
public:
    NotificationService(CancelNotificationService& cancel, ScheduleNotificationService& schedule)
        : _cancel(cancel), _schedule(schedule) {}

    UnitService& Unit() { return _unit; }
    /// Whoever has paid out today's gift sends the reminder of tomorrow's.
    ReminderService& Reward() { return _reminders; }

    /// At the start and with each new save.
    void Initialize();
    /// All that follows from the state of the game, which is leaving the screen.
    void Schedule();
    /// For developers: one of the debug options' `TestNotificationEvent`.
    void TestNotification();

private:
    void SetAllComebackReminders();
    /// Those that stay when the player leaves, in his language.
    void SetKeptReminders();
    void Translate();

    CancelNotificationService& _cancel;
    ScheduleNotificationService& _schedule;
    ReminderService _reminders{_cancel, _schedule};
    UnitService _unit{_schedule, _reminders};
    WallTime::Moment _dayOfComebacks;  // from which they are counted
};
