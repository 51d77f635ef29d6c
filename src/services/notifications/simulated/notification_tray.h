#pragma once
#include <string>

#include "services/notifications/device_notifications.h"
#include "ui/framework/lists/item_pool.h"
#include "ui/framework/windows/window.h"

class Label;

/// One delivered notification, which a tap opens.
class NotificationTrayRow : public Component {
public:
    void Show(const std::string& id, const NotificationContent& content);
    static void Describe(Fields<NotificationTrayRow>& f);

private:
    void Open();

    Ref<Label> _title, _body;
    std::string _id;
};

/// The window with the notifications that `SimulatedNotifications` has delivered, the newest first. It says that it is
/// simulated.
class NotificationTray : public Window<> {
public:
    bool OutlivesCity() const override { return true; }
    bool IsNeedDisableCameraComponent() const override { return false; }
    static void Describe(Fields<NotificationTray>& f);

protected:
    void Initialize(Params*) override;

private:
    void ClearAll();

    ItemPool<NotificationTrayRow> _rows;
};
