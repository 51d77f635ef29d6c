#pragma once
#include "economy/account/device/permission_service.h"
#include "engine/core/ref.h"

/// Gives the device the player's consent to notifications, or takes it back, as the switch in the settings says.
/// Notifications are scheduled either way, but only delivered with the consent.
class PushNotificationPermissionService : public Watched {
public:
    /// Follows the player's switch for notifications from now on.
    void Initialize();
    /// Gives the device the player's consent once they have accepted the privacy policy, if the switch for
    /// notifications is on.
    static void Grant();

private:
    static void NotificationPermissionChange(PermissionService::PermissionType type, bool state);
};
