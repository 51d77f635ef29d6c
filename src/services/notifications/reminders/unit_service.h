#pragma once
#include "services/notifications/reminders/craft_notification.h"
#include "services/notifications/reminders/upgrade_notification.h"

class EventData;

/// Reminds the player of their buildings: of crafts and upgrades, and in the evening of the post office's orders.
/// Running crafts and upgrades are not saved: the service remembers them on journeys to other worlds, and forgets them
/// when another save is loaded.
class UnitService : public Watched {
public:
    UnitService(ScheduleNotificationService& schedule, ReminderService& reminders)
        : _reminders(reminders), _upgrade(schedule) {}

    UpgradeNotification& Upgrade() { return _upgrade; }

    void Initialize();
    void Schedule();
    /// For developers: sends a notification of this kind. False for a kind that is not about crafts or upgrades.
    bool ScheduleTest(NotificationEvent kind);

private:
    void HandleEvent(const EventData& event);

    ReminderService& _reminders;
    UpgradeNotification _upgrade;
    CraftNotification _fields{NotificationEvent::ReadyCraftField, _reminders};
    CraftNotification _workshops{NotificationEvent::ReadyCraft, _reminders};
    WallTime::Moment _dayOfDelivery;  // when an order was last delivered: no reminder is needed on that day
};
