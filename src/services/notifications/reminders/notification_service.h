#pragma once
#include "services/notifications/reminders/reminder_service.h"
#include "services/notifications/reminders/unit_service.h"

/// Decides of what the player is reminded: their buildings, coming sales, timed gifts, and the game itself.
class NotificationService : public Watched {
public:
    NotificationService(CancelNotificationService& cancel, ScheduleNotificationService& schedule)
        : _cancel(cancel), _schedule(schedule) {}

    UnitService& Unit() { return _unit; }
    /// The service that schedules the reminder of tomorrow's gift, once today's gift has been paid out.
    ReminderService& Reward() { return _reminders; }

    /// Has reminders scheduled at the end of the load that is under way, at each midnight, and when the language
    /// changes. Called at the start and with each new save.
    void Initialize();
    /// Schedules all reminders that follow from the state of the game. Called when the game leaves the screen.
    void Schedule();
    /// For developers: sends a notification of the kind in the debug options' `TestNotificationEvent`.
    void TestNotification();

private:
    void SetAllComebackReminders();
    /// Schedules, in the player's language, the reminders that stay when the player leaves the game.
    void SetKeptReminders();
    void Translate();

    CancelNotificationService& _cancel;
    ScheduleNotificationService& _schedule;
    ReminderService _reminders{_cancel, _schedule};
    UnitService _unit{_schedule, _reminders};
    WallTime::Moment _dayOfComebacks;  // from which the comeback reminders are counted
};
