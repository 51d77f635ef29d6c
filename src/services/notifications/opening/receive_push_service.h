#pragma once
#include <set>
#include <string>

#include "engine/core/ordered_map.h"
#include "save/save_object.h"
#include "services/notifications/opening/payload_receivers.h"

/// The pushes that the player has opened before the city was loaded, by their ids. The device reports a push only once,
/// and the game may end before it can hand the push on.
class WaitingPushes final : public SaveRecord<WaitingPushes> {
public:
    OrderedMap<std::string, NotificationPayload> Data;

    using SaveRecord::SetDirty;
    std::string GetSaveKey() const override { return "WaitingPushes_Device"; }
    static void Describe(auto& f) { f("Data", &WaitingPushes::Data); }
};

/// Hears from the device which notifications and pushes the player has opened, and hands on what they carry: to
/// `PayloadReceivers`, and a push also to the messages between friends.
class ReceivePushService : public Watched {
public:
    void Initialize();

private:
    static void LocalNotificationOpened(const DeviceNotification& delivered);
    void RemoteNotificationOpened(const DeviceNotification& delivered);
    void HandOnAfterLoad();
    static void OnRemotePushMessageReceived(const NotificationPayload& data, PayloadReceivers::Moment moment);

    std::set<std::string> _receivedPushIds;
    WaitingPushes _waiting;
};
