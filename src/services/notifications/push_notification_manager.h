#pragma once
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"
#include "services/notifications/reward_notification.h"
#include "services/notifications/upgrade_notification.h"

/// Reminds an absent player of the city.
// TODO: notifications: schedule, cancel and receive them.
class PushNotificationManager final : public Representative<PushNotificationManager>, public IManager {
public:
    /// Before any manager is there: the player may have come through a notification.
    static void InitLocalNotificationHandle() {}
    /// The game leaves the screen: schedules what will be ready until the player comes back.
    static void SetPushNotification() {}
    /// For a moment in Unix seconds; `CancelLocalNotifications` leaves it alone.
    static void ScheduleUncanceled(std::int64_t /*time*/, int /*notificationEvent*/, const char* /*category*/) {}
    /// What was scheduled belongs to a city that is gone.
    static void CancelLocalNotifications() {}
    static UpgradeNotification& Upgrades() { return Instance()->_upgrades; }
    static RewardNotification& Rewards() { return Instance()->_rewards; }

    Routine Load(GameState) override {
        Initialize(this);
        co_return;
    }

private:
    UpgradeNotification _upgrades;
    RewardNotification _rewards;
};
