/*
 * Keeps the device's consent in line with the player's switch for notifications. `Initialize`
 * subscribes to the switch and can only withdraw consent, `Grant` can only give it, and the
 * handler does either when the switch changes.
 */
#include "services/notifications/push_notification_permission_service.h"

#include "economy/account/user_manager.h"
#include "engine/core/log.h"
#include "services/notifications/device_notifications.h"
#include "services/notifications/push_notification_manager.h"

namespace {
bool AreNotificationsSwitchedOn() {
    return UserManager::Permission().GetPermission(PermissionService::PermissionType::Notifications);
}
}  // namespace

void PushNotificationPermissionService::Initialize() {
    auto& changed = UserManager::Permission().PermissionChanged();
    // Loads call this repeatedly on the same long-lived object, so the old subscription goes
    // first, or one change would be handled twice.
    changed.Unsubscribe(this);
    changed.Subscribe(this, NotificationPermissionChange);
    // Takes the consent back if notifications are off in this save: the device may remember a consent from another
    // save.
    if (!AreNotificationsSwitchedOn()) NotificationPlatform::Notifications().SetConsent(false);
}

void PushNotificationPermissionService::Grant() {
    if (AreNotificationsSwitchedOn()) NotificationPlatform::Notifications().SetConsent(true);
}

void PushNotificationPermissionService::NotificationPermissionChange(PermissionService::PermissionType type,
                                                                     bool state) {
    if (type != PermissionService::PermissionType::Notifications) return;
    IDeviceNotifications& device = NotificationPlatform::Notifications();
    if (state) {
        if (!device.IsInitialized()) device.Initialize();
        device.SetConsent(true);
    } else if (device.IsInitialized()) {
        // Switching off also removes what is already on display and cancels what is scheduled,
        // before the consent is withdrawn.
        device.ClearAllDelivered();
        PushNotificationManager::Local().Cancel().AllLocalNotifications();
        device.SetConsent(false);
    }
    Log::Info("Notification status: {}", device.HasConsent() ? "Granted" : "Revoked");
}
