#pragma once
#include "foundation/lifecycle/manager.h"
#include "save/savable.h"
#include "services/notifications/local_notification_service.h"
#include "services/notifications/push_notification_permission_service.h"
#include "services/notifications/push_notification_save_data.h"

class PushedGifts;

/// Reminds an absent player of the city, and acts on the notification that brings them back. The manager's services
/// exist before the manager, and outlast all loads.
///
///     PushNotificationManager::Local().Notification().Reward().Send(NotificationEvent::ReadyReward);
///     PushNotificationManager::Local().Cancel().All();
class PushNotificationManager final
    : public SingleSavableRepresentative<PushNotificationManager, PushNotificationSaveData>,
      public IManager {
public:
    /// Begins to listen for opened notifications, before any manager is there: the player may have come through a
    /// notification.
    static void InitLocalNotificationHandle();

    static LocalNotificationService& Local();
    static PushNotificationPermissionService& Permission();
    static PushedGifts& Gifts();

    Routine Load(GameState state) override;

private:
    /// Publishes an event for each notification that has come due since it was scheduled, at the end of the load that
    /// is under way.
    void FireUpEvents();
};
