#include "services/notifications/opening/token_receiver.h"

#include "engine/core/log.h"
#include "server/identity/authentification_manager.h"
#include "services/notifications/device_notifications.h"
#include "start/entry_point.h"

void TokenReceiver::Initialize() {
    NotificationPlatform::Notifications().PushTokenReceived.Subscribe(
        this, [this](const std::string& token) { OnTokenReceived(token); });
}

void TokenReceiver::OnTokenReceived(const std::string& token) {
    Log::Info("A push token was received");
    const auto set = [token] { AuthentificationManager::SetCloudMessagingId(token); };
    if (EntryPoint::IsWorldLoaded())
        set();
    else
        EntryPoint::OnWorldLoaded().Subscribe(this, set);
}
