/*
 * Fills the tray's rows from the delivered notifications and hands a tapped row's id back to
 * `SimulatedNotifications`.
 */
#include "services/notifications/simulated/notification_tray.h"

#include <ranges>

#include "engine/ui/label.h"
#include "services/notifications/simulated/simulated_notifications.h"

void NotificationTrayRow::Show(const std::string& id, const NotificationContent& content) {
    _id = id;
    _title->SetText(content.Title);
    _body->SetText(content.Body);
}

void NotificationTrayRow::Open() {
    // Must come before the window closes: `ShowTrayAtStart` waits for that and then ends the phase
    // in which a tap counts as having started the game.
    SimulatedNotifications::Instance().Open(_id);
    GetObject().GetAbove<IWindow>()->CleanUp();
}

void NotificationTrayRow::Describe(Fields<NotificationTrayRow>& f) {
    f("title", &NotificationTrayRow::_title);
    f("body", &NotificationTrayRow::_body);
    f.Method("Open", &NotificationTrayRow::Open);
}

void NotificationTray::Initialize(Params*) {
    _rows.ReturnAll();
    // New deliveries are appended at the back, so the list is walked in reverse.
    for (const auto& entry : SimulatedNotifications::Instance().Delivered() | std::views::reverse)
        _rows.Take(entry.Id).Show(entry.Id, entry.Content);
}

void NotificationTray::ClearAll() {
    SimulatedNotifications::Instance().ClearAllDelivered();
    CleanUp();
}

void NotificationTray::Describe(Fields<NotificationTray>& f) {
    f.Base<IWindow>();
    f("rows", &NotificationTray::_rows);
    f.Method("ClearAll", &NotificationTray::ClearAll);
}
