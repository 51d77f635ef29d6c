#pragma once
#include <chrono>
#include <map>
#include <string>

#include "engine/core/event.h"
#include "engine/scene/routine.h"

using NotificationPayload = std::map<std::string, std::string>;

struct NotificationContent {
    std::string Title{}, Body{}, CategoryId{}, SmallIcon{}, LargeIcon{};
    NotificationPayload UserInfo{};

    static void Describe(auto& f) {
        using C = NotificationContent;
        f("Title", &C::Title);
        f("Body", &C::Body);
        f("CategoryId", &C::CategoryId);
        f("SmallIcon", &C::SmallIcon);
        f("LargeIcon", &C::LargeIcon);
        f("UserInfo", &C::UserInfo);
    }
};

/// A notification that the device has delivered.
struct DeviceNotification {
    std::string Id{};
    NotificationContent Content{};
    NotificationPayload Data{};   // what the sender of a push has put in
    bool IsOpened = false;        // opened by the player; otherwise it has come due while the game was on the screen
    bool HasStartedGame = false;  // reported before anything of a world is loaded
};

/// The device's service for notifications that the game schedules or a server pushes. It delivers none without the
/// player's consent. Its events come on the main thread, from `Initialize` on.
class IDeviceNotifications {
public:
    virtual ~IDeviceNotifications() = default;

    virtual void Initialize() = 0;
    virtual bool IsInitialized() const = 0;
    virtual std::string PushProvider() const = 0;
    virtual void SetConsent(bool isGranted) = 0;
    virtual bool HasConsent() const = 0;

    /// Schedules a notification, and returns its id.
    virtual std::string Schedule(std::chrono::milliseconds delay, NotificationContent content) = 0;
    /// Cancels a pending notification. An unknown id does no harm.
    virtual void Cancel(const std::string& id) = 0;
    virtual void CancelAllPending() = 0;
    virtual void ClearAllDelivered() = 0;

    /// Raised when the player has opened a notification, or one has come due during play. A push may be reported more
    /// than once.
    Event<const DeviceNotification&> LocalNotificationOpened, RemoteNotificationOpened;
    /// Raised with the token under which this device gets pushes.
    Event<const std::string&> PushTokenReceived;
};

/// The notification service of this build. So far there is only a simulated one, which lasts as long as the
/// application.
namespace NotificationPlatform {
IDeviceNotifications& Notifications();
/// Shows the simulated tray with the delivered notifications, and waits until it is closed. Players see a phone's own
/// tray before the game starts; for the simulated one, the first load has to wait.
Routine WaitForTray();
}  // namespace NotificationPlatform
