#pragma once

/// The player's consent to messages from outside of the game. There is no service that would ask for it yet.
namespace PushNotificationPermissionService {
inline void Grant() {}
}  // namespace PushNotificationPermissionService
