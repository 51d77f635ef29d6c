#pragma once
#include "economy/account/device/permission_service.h"
#include "engine/core/ref.h"

/// Gives the device the player's consent to notifications, and takes it back, as the switch in the settings says.
/// Notifications are scheduled either way: without the consent the device does not deliver them.
class PushNotificationPermissionService : public Watched {
public:
    /// Follows the player's switch for notifications from now on.
    void Initialize();
    /// Gives the device the player's consent once they have accepted the privacy policy. Nothing happens while the
    /// switch for notifications is off.
    static void Grant();

private:
    static void NotificationPermissionChange(PermissionService::PermissionType type, bool state);
};
