#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "services/notifications/device_notifications.h"
#include "services/notifications/notification_event.h"

struct PushNotificationDataItem;

/// Words a notification in the player's language. Where a text or a design row is missing, it logs that and answers
/// nothing.
namespace ParamsService {

/// Everything that one notification needs but its time.
struct NotificationContentParam {
    NotificationEvent Event{};
    NotificationContent Content{};
};
using Param = std::optional<NotificationContentParam>;

/// The kind's design row, or null.
const PushNotificationDataItem* FindItem(NotificationEvent eventNotification);
/// With one of the titles and one of the messages of the kind's row, drawn anew each time.
Param GetContentParams(NotificationEvent eventNotification, const std::string& categoryId);
/// For a reminder that brings its own text keys. `subject` names it in the log.
Param GetContentParams(NotificationEvent eventNotification, const std::string& titleKey, const std::string& bodyKey,
                       std::string_view subject);

}  // namespace ParamsService
