/*
 * Receives opened notifications from the device and picks the moment at which their payload is
 * acted on. Local ones go straight to `PayloadReceivers`. A push that arrives during play is
 * handed on at once, while any other is first written to the `_waiting` record and handed on when
 * the world has loaded. `_receivedPushIds` lets each push id through once per run.
 */
#include "services/notifications/opening/receive_push_service.h"

#include <utility>

#include "engine/core/log.h"
#include "foundation/lifecycle/play_state.h"
#include "save/save_system.h"
#include "social/friends/player_message_system.h"

namespace {
/// True if the player was already playing, and did not come through the notification.
bool IsPlaying() {
    // The world can still count as loaded while the player is returning from the background, so
    // both checks are needed.
    return PlayState::IsWorldLoaded() && !PlayState::IsReturning();
}
}  // namespace

void ReceivePushService::Initialize() {
    if (const std::string key = _waiting.GetSaveKey(); SaveSystem::Has(key) && SaveSystem::LoadObject(key, _waiting)) {
        // Pushes left over from an earlier run count as received, so a repeated report from the
        // device does not hand them on twice.
        for (const auto& [id, data] : _waiting.Data) _receivedPushIds.insert(id);
        HandOnAfterLoad();
    }
    IDeviceNotifications& device = NotificationPlatform::Notifications();
    device.LocalNotificationOpened.Subscribe(this, LocalNotificationOpened);
    device.RemoteNotificationOpened.Subscribe(
        this, [this](const DeviceNotification& delivered) { RemoteNotificationOpened(delivered); });
}

void ReceivePushService::LocalNotificationOpened(const DeviceNotification& delivered) {
    using enum PayloadReceivers::Moment;
    Log::Info("LocalNotificationOpened: {}", delivered.Id);
    if (!delivered.IsOpened) return;
    // The launch is tested first, because only then may a receiver still change the world.
    const auto moment = delivered.HasStartedGame ? Launch : IsPlaying() ? Playing : Loading;
    PayloadReceivers::Execute(delivered.Content.UserInfo, moment);
}

void ReceivePushService::RemoteNotificationOpened(const DeviceNotification& delivered) {
    if (!_receivedPushIds.insert(delivered.Id).second) return;
    Log::Info("RemoteNotificationOpened: {}", delivered.Id);
    if (IsPlaying()) return OnRemotePushMessageReceived(delivered.Data, PayloadReceivers::Moment::Playing);
    // Puts the push's own data and the payload of the opened notification together, each key once, as a device may
    // report the same values in both.
    NotificationPayload data = delivered.Data;
    if (delivered.IsOpened) data.insert(delivered.Content.UserInfo.begin(), delivered.Content.UserInfo.end());
    _waiting.Data[delivered.Id] = std::move(data);
    _waiting.SetDirty();
    HandOnAfterLoad();
}

void ReceivePushService::HandOnAfterLoad() {
    PlayState::OnWorldLoaded().Subscribe(this, [this] {
        // Empties the record before handing anything on. If two pushes open during one load, the
        // first call hands on both, and a further call finds an empty map and does nothing.
        const auto opened = std::exchange(_waiting.Data, {});
        if (!opened.IsEmpty()) _waiting.SetDirty();
        for (const auto& [id, data] : opened) OnRemotePushMessageReceived(data, PayloadReceivers::Moment::EndOfLoad);
    });
}

void ReceivePushService::OnRemotePushMessageReceived(const NotificationPayload& data, PayloadReceivers::Moment moment) {
    PayloadReceivers::Execute(data, moment);
    std::string pairs;
    for (const auto& [key, value] : data) pairs += fmt::format("\t{}\t:{}", key, value);
    if (!pairs.empty()) Log::Info("Push data:{}", pairs);
    PlayerMessageSystem::ReceiveMessage(data);
}
