/*
 * Lets test scripts drive and inspect notifications on the simulated device. `StartNotifications`
 * registers the tray and binds each command to a function above it. Some commands act on the
 * device directly, such as opening a notification or delivering a push, while others go through
 * the game's own services, such as the permission switch and the test notification. Questions
 * answer with JSON that a script can compare.
 */
#include "services/notifications/notifications_start.h"

#include <fmt/chrono.h>

#include <cmath>

#include "economy/account/user_manager.h"
#include "engine/app/operations.h"
#include "engine/core/text/strings.h"
#include "foundation/debug/debug_options.h"
#include "services/notifications/notification_payloads.h"
#include "services/notifications/push_notification_manager.h"
#include "services/notifications/simulated/notification_tray.h"
#include "services/notifications/simulated/simulated_notifications.h"

namespace {

std::string KindOfNotification(const SimulatedNotifications::Entry& entry) {
    // A push carries whatever keys its sender chose, so its payload is not searched for a kind.
    if (entry.IsPush) return "push";
    NotificationEventInfoData info;
    FromJson(entry.Content.UserInfo.at(NotificationEventInfoData::Key), info);
    return std::string(NameOf(info.NotificationEvent));
}

Json ListedNotifications() {
    SimulatedNotifications& device = SimulatedNotifications::Instance();
    if (!device.IsInitialized()) device.Wake();
    Json pending = Json::array(), delivered = Json::array();
    for (const auto& entry : device.Pending()) {
        // Adding the zone offset before `gmtime` yields the player's wall time: a `DueAt` of 36000
        // with an offset of 7200 gives 43200, printed as "Thu 01 12:00".
        const std::tm due = fmt::gmtime(std::time_t(std::llround(entry.DueAt) + Clock::Get().ZoneOffsetSeconds()));
        pending.push_back(fmt::format("{} {:%a %d %H:%M}", KindOfNotification(entry), due));
    }
    for (const auto& entry : device.Delivered()) delivered.push_back(KindOfNotification(entry));
    return {{"pending", pending}, {"delivered", delivered}};
}

void OpenNotification(const Words& words) {
    SimulatedNotifications& device = SimulatedNotifications::Instance();
    // This command may be the first step after `quit`, when the game has not yet initialised the
    // device.
    if (!device.IsInitialized()) device.Wake();
    // If several delivered notifications share a kind, the first in the list is opened.
    const auto found = std::ranges::find(device.Delivered(), words.Text(0), KindOfNotification);
    if (found == device.Delivered().end()) throw std::runtime_error("no such notification was delivered");
    device.Open(std::string(found->Id));
}

void FireTestNotification(const Words& words) {
    // `TestNotification` takes no arguments and gets the kind and the delay through the debug
    // options, so both are set before the call.
    DebugOptions::Change().TestNotificationEvent = int(words.Enum<NotificationEvent>(0));
    DebugOptions::Change().TestNotificationDelay = words.Int(1);
    PushNotificationManager::Local().Notification().TestNotification();
}

void PushByHand(const Words& words) {
    SimulatedNotifications::Entry push{.Id = words.Text(0), .IsPush = true};
    // Word 0 is the id, then keys stand at odd places, each followed by its value: `push p1 unit
    // {'Id':5}` stores {"Id":5} under "unit".
    for (std::size_t at = 1; words.Has(at); at += 2)
        push.Content.UserInfo[words.Text(at)] = Replace(words.Text(at + 1), "'", "\"");
    SimulatedNotifications::Instance().Push(push);
}

Json RemindedUnits() {
    Json ids = Json::array();
    for (const auto& upgrade : PushNotificationManager::Local().Notification().Unit().Upgrade().ActiveUpgrades())
        ids.push_back(upgrade.UnitId);
    return {{"units", ids}};
}

}  // namespace

void StartNotifications() {
    ComponentTypes::Get().Register<NotificationTray, NotificationTrayRow>();

    Operations& operations = Operations::Get();
    // Any word other than "on" switches notifications off.
    operations.AddAction("notifications on|off", [](const Words& words) {
        UserManager::Permission().OnPermissionChanged(PermissionService::PermissionType::Notifications,
                                                      words.Text(0) == "on");
    });
    operations.AddAction("open-notification KIND", OpenNotification);
    operations.AddAction("notification-tray", [] { SimulatedNotifications::Instance().ShowsTray = true; });
    operations.AddAction("test-notification KIND SECONDS", FireTestNotification);
    operations.AddAction("push ID [KEY VALUE...]", PushByHand);
    operations.AddQuestion("notifications", ListedNotifications);
    operations.AddQuestion("reminders", RemindedUnits);
}
