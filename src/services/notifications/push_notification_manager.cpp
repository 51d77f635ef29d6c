#include "services/notifications/push_notification_manager.h"

#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "engine/core/log.h"
#include "foundation/cloud/cloud_services_manager.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/scene/singletons.h"
#include "server/identity/authentification_manager.h"
#include "services/notifications/opening/pushed_gifts.h"
#include "services/notifications/opening/receive_push_service.h"
#include "services/notifications/opening/token_receiver.h"

namespace {
/// The services for notifications, held by the scene so that they last as long as the application.
struct NotificationServices : MonoSingleton<NotificationServices> {
    TokenReceiver Token;
    ReceivePushService Receiver;
    LocalNotificationService Local;
    PushNotificationPermissionService Permission;
    PushedGifts Gifts;
};
}  // namespace

LocalNotificationService& PushNotificationManager::Local() {
    return NotificationServices::Instance().Local;
}
PushNotificationPermissionService& PushNotificationManager::Permission() {
    return NotificationServices::Instance().Permission;
}
PushedGifts& PushNotificationManager::Gifts() {
    return NotificationServices::Instance().Gifts;
}

void PushNotificationManager::InitLocalNotificationHandle() {
    NotificationServices::Instance().Token.Initialize();
    NotificationServices::Instance().Receiver.Initialize();
    NotificationPlatform::Notifications().Initialize();
}

Routine PushNotificationManager::Load(GameState state) {
    Initialize(this);
    Local().SetDependency(SaveContainer);
    Gifts().SetDependency(SaveContainer);
    if (state != GameState::LoadingFromStart && state != GameState::ReloadWithNewSave) co_return;
    // Cancels reminders only at the end of the load: players who leave before that are still reminded.
    PlayState::OnWorldLoaded().Subscribe(this, [] { Local().Cancel().AllLocalNotifications(); });
    Local().Initialize();
    Permission().Initialize();
    FireUpEvents();

    const IDeviceNotifications& device = NotificationPlatform::Notifications();
    Log::Info("Is Initialized Notifications: {}", device.IsInitialized());
    Log::Info("Current Push Notification Service: {}", device.PushProvider());
    // Writes the player's id into crash reports only, not into the log file: the game server asks for nothing else, so
    // whoever knows the id could act as the player.
    CloudServicesManager::CrashReport.Log("Active user ID: " + AuthentificationManager::ServerId());
}

void PushNotificationManager::FireUpEvents() {
    const std::int64_t now = WallTime::Seconds(WallTime::Now());
    std::vector<NotificationData> shown;
    for (const auto* list : {&SaveContainer.simpleNotifications, &SaveContainer.uncanceledNotifications})
        for (const NotificationData& entry : *list)
            if (entry.PushTime < now) shown.push_back(entry);
    PlayState::OnWorldLoaded().Subscribe(this, [shown] {
        for (const NotificationData& entry : shown)
            EventListener::OnDataUpdate(PushNotificationEventData(EventType::NotificationSend, entry));
    });
}
