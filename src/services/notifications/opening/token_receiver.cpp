/*
 * Listens for the device's push token and passes it on to the account once the world is loaded.
 */
#include "services/notifications/opening/token_receiver.h"

#include "engine/core/log.h"
#include "foundation/lifecycle/play_state.h"
#include "server/identity/authentification_manager.h"
#include "services/notifications/device_notifications.h"

void TokenReceiver::Initialize() {
    NotificationPlatform::Notifications().PushTokenReceived.Subscribe(
        this, [this](const std::string& token) { OnTokenReceived(token); });
}

void TokenReceiver::OnTokenReceived(const std::string& token) {
    Log::Info("A push token was received");
    // Captures a copy of the token, since the action may run long after this call has returned.
    PlayState::WhenWorldLoaded(this, [token] { AuthentificationManager::SetCloudMessagingId(token); });
}
