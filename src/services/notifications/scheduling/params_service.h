#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "services/notifications/device_notifications.h"
#include "services/notifications/notification_event.h"

struct PushNotificationDataItem;

/// Puts notifications into words, in the player's language. A missing text or row of the design data is logged, and
/// there is no result.
namespace ParamsService {

/// Everything that a notification consists of, except its time.
struct NotificationContentParam {
    NotificationEvent Event{};
    NotificationContent Content{};
};
using Param = std::optional<NotificationContentParam>;

/// The design data's row for this kind of notification, or null.
const PushNotificationDataItem* FindItem(NotificationEvent eventNotification);
/// Puts a notification into words, with a title and a message drawn by lot from the design data for its kind.
Param GetContentParams(NotificationEvent eventNotification, const std::string& categoryId);
/// Puts a notification into words by the given text keys. `subject` names the notification in the log.
Param GetContentParams(NotificationEvent eventNotification, const std::string& titleKey, const std::string& bodyKey,
                       std::string_view subject);

}  // namespace ParamsService
