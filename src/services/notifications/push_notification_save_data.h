#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "save/save_object.h"
#include "services/notifications/notification_payloads.h"

/// One scheduled notification, as the game remembers it.
struct NotificationData {
    std::string Id{};           // by which the device cancels it
    std::int64_t PushTime = 0;  // seconds on the device's wall clock, counted as if that showed UTC: see `WallTime`
    ::NotificationEvent NotificationEvent{};

    static void Describe(auto& f) {
        f("Id", &NotificationData::Id);
        f("PushTime", &NotificationData::PushTime);
        f("NotificationEvent", &NotificationData::NotificationEvent);
    }
};

class PushNotificationSaveData final : public SaveRecord<PushNotificationSaveData> {
public:
    /// Notifications that are cancelled and scheduled anew whenever the game leaves the screen.
    std::vector<NotificationData> simpleNotifications;
    /// Notifications that stay when the game leaves the screen. A load cancels those due within the hour.
    std::vector<NotificationData> uncanceledNotifications;
    /// Gifts that the player has not taken yet, the oldest first.
    std::vector<NotificationRemoteRewardData> pushedGifts;

    std::string GetSaveKey() const override { return SaveKeys::User("PushNotificationManager"); }
    static void Describe(auto& f) {
        f("simpleNotifications", &PushNotificationSaveData::simpleNotifications, RowsOrObject);
        f("uncanceledNotifications", &PushNotificationSaveData::uncanceledNotifications, RowsOrObject);
        f("pushedGifts", &PushNotificationSaveData::pushedGifts, RowsOrObject);
    }
};
