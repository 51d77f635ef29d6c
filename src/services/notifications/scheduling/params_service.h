#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "services/notifications/device_notifications.h"
#include "services/notifications/notification_event.h"

struct PushNotificationDataItem;

/// Words a notification in the player's language. Where a text or a design row is missing, that is logged, and there is
/// no result.
namespace ParamsService {

/// Everything that one notification needs but its time.
struct NotificationContentParam {
    NotificationEvent Event{};
    NotificationContent Content{};
};
using Param = std::optional<NotificationContentParam>;

/// Returns the design row for this kind of notification, or null.
const PushNotificationDataItem* FindItem(NotificationEvent eventNotification);
/// Words a notification with one of the titles and one of the messages of its kind's design row, drawn anew each time.
Param GetContentParams(NotificationEvent eventNotification, const std::string& categoryId);
/// Words a notification that brings its own text keys. `subject` names the notification in the log.
Param GetContentParams(NotificationEvent eventNotification, const std::string& titleKey, const std::string& bodyKey,
                       std::string_view subject);

}  // namespace ParamsService
