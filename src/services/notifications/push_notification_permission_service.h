#pragma once

/// The player's consent to messages from outside of the game. There is no service that would ask for it yet.
// TODO: notifications: ask for the consent and keep it.
namespace PushNotificationPermissionService {
inline void Grant() {}
}  // namespace PushNotificationPermissionService
