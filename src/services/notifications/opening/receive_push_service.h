#pragma once
#include <set>
#include <string>

#include "engine/core/ref.h"
#include "services/notifications/opening/payload_receivers.h"

/// Hears from the device which notifications and pushes the player has opened, and hands on what they carry: to
/// `PayloadReceivers`, and a push also to the messages between friends.
class ReceivePushService : public Watched {
public:
    void Initialize();

private:
    static void LocalNotificationOpened(const DeviceNotification& delivered);
    void RemoteNotificationOpened(const DeviceNotification& delivered);
    static void OnRemotePushMessageReceived(const NotificationPayload& data, PayloadReceivers::Moment moment);

    std::set<std::string> _receivedPushIds;
};
