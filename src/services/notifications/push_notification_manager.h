#pragma once
#include "foundation/lifecycle/manager.h"
#include "save/savable.h"
#include "services/notifications/local_notification_service.h"
#include "services/notifications/push_notification_permission_service.h"
#include "services/notifications/push_notification_save_data.h"

class PushedGifts;

/// Reminds an absent player of the city, and acts on the notification that brings him back. Its services are there
/// before it is, and outlast all loads.
///
///     PushNotificationManager::Local().Notification().Reward().Send(NotificationEvent::ReadyReward);
///     PushNotificationManager::Local().Cancel().All();
class PushNotificationManager final
    : public SingleSavableRepresentative<PushNotificationManager, PushNotificationSaveData>,
      public IManager {
public:
    /// Before any manager is there: the player may have come through a notification.
    static void InitLocalNotificationHandle();

    static LocalNotificationService& Local();
    static PushNotificationPermissionService& Permission();
    static PushedGifts& Gifts();

    Routine Load(GameState state) override;

private:
    /// At the end of this load, the bus hears of the notifications that have come due since they were scheduled.
    void FireUpEvents();
};
