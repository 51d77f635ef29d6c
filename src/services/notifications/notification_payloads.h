#pragma once
#include <string>
#include <vector>

#include "gamedata/pairs.h"
#include "gamedata/world_name.h"
#include "services/notifications/notification_event.h"

// The data that a notification brings back when the player opens it, each as a JSON text under its `Key`.

/// The kind of a notification, which every local notification brings back.
struct NotificationEventInfoData {
    static constexpr const char* Key = "event";
    ::NotificationEvent NotificationEvent{};

    static void Describe(auto& f) { f("NotificationEvent", &NotificationEventInfoData::NotificationEvent); }
};

/// The building or zone whose finished upgrade the notification announces.
struct NotificationUnitInfoData {
    static constexpr const char* Key = "unit";
    int Id = 0;
    bool IsZone = false;
    ::WorldName WorldName{};

    static void Describe(auto& f) {
        f("Id", &NotificationUnitInfoData::Id);
        f("IsZone", &NotificationUnitInfoData::IsZone);
        f("WorldName", &NotificationUnitInfoData::WorldName);
    }
};

/// A gift that the game server has sent with a push notification.
struct NotificationRemoteRewardData {
    static constexpr const char* Key = "remotePushData";
    std::vector<ScriptableIntInt> reward;
    /// The id by which the save knows the gift on all of the player's devices: see `ReceivedGifts`. A gift without an
    /// id counts as new each time it is sent.
    std::string Id{};

    static void Describe(auto& f) {
        f("reward", &NotificationRemoteRewardData::reward, RowsOrObject);
        f("Id", &NotificationRemoteRewardData::Id, OmitDefault);
    }
};
