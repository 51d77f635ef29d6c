#pragma once
#include <optional>
#include <string>
#include <vector>

#include "foundation/scene/singletons.h"
#include "services/notifications/device_notifications.h"

struct HttpResult;

/// Stands in for the device's notification service. Keeps pending and delivered notifications in a file beside the
/// save, so that time passes for them while no game runs, and fetches pushes from the local server. What has come while
/// the game was away lies in a tray, which the player sees at the start and on each return.
class SimulatedNotifications : public MonoSingleton<SimulatedNotifications>, public IDeviceNotifications {
public:
    struct Entry {
        std::string Id{};
        double DueAt = 0;  // Unix seconds by the device's clock
        bool IsPush = false;
        NotificationContent Content{};  // a push has the sender's data as its payload
        static void Describe(Fields<Entry>& f);
    };
    const std::vector<Entry>& Pending() const { return _book.Pending; }
    const std::vector<Entry>& Delivered() const { return _book.Delivered; }

    /// Called when the player taps a delivered notification, which starts the game or brings it back.
    void Open(const std::string& id);
    /// Whether the tray with the delivered notifications opens by itself. In an off-screen game it stays shut, unless a
    /// test script wants to see it.
    bool ShowsTray = false;
    Routine ShowTrayAtStart();

    // ---- for test scripts
    /// Delivers the notifications that have come since the last run, before the game has started.
    void Wake();
    /// Delivers a push as if the server had sent it during play. The same id may come several times.
    void Push(const Entry& push) { Arrive(push, false); }

    void Initialize() override;
    bool IsInitialized() const override { return _isInitialized; }
    std::string PushProvider() const override { return "simulated"; }
    void SetConsent(bool isGranted) override;
    bool HasConsent() const override { return _book.HasConsent; }
    std::string Schedule(std::chrono::milliseconds delay, NotificationContent content) override;
    void Cancel(const std::string& id) override;
    void CancelAllPending() override;
    void ClearAllDelivered() override;

protected:
    void OnCreate() override;

private:
    struct Book {
        std::vector<Entry> Pending, Delivered;
        bool HasConsent = false;
        int LastNumber = 0;
        static void Describe(Fields<Book>& f);
    };
    void WriteBook() const;

    void OnTick();
    void OnReturn();
    void DeliverDue(bool wasAway);
    void TakePushes(const HttpResult& answer, bool wasAway);
    void Arrive(const Entry& entry, bool wasAway);
    void Report(const Entry& entry, bool isOpened);

    Book _book;
    std::optional<Entry> _tapped;  // the notification of which the game hears when it is back
    bool _isInitialized = false, _isStarting = true, _isFetching = false;
};
