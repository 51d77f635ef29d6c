#pragma once
#include <vector>

#include "engine/core/fields.h"

/// The kinds of notifications; their numbers are stored.
// TODO: notifications: the other kinds.
enum class NotificationEvent { ReadyReward = 5, StartEvent = 6, StartBonusRemainder = 14 };
inline auto Names(NotificationEvent) {
    using E = NotificationEvent;
    return EnumNames<E>{{"ReadyReward", E::ReadyReward},
                        {"StartEvent", E::StartEvent},
                        {"StartBonusRemainder", E::StartBonusRemainder}};
}

/// Reminds the player of tomorrow's gift. `PushNotificationManager` keeps it.
// TODO: notifications: schedule them for tomorrow's noon. Until then they are only listed.
class RewardNotification {
public:
    static void Send(NotificationEvent notificationEvent);
    static const std::vector<NotificationEvent>& Asked();

private:
    std::vector<NotificationEvent> _asked;
};
