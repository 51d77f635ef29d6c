/*
 * Plays the part of a phone's notification service: it holds local notifications until they are
 * due, fetches pushes, and passes both through `Arrive`. `Arrive` reports to the game at once
 * during play, or puts the entry on the delivered list when the game was away. A tap in the tray
 * comes back through `Open`, which reaches the game by `Report`, directly or by way of `_tapped`.
 * The lists, the consent and the counter live in `_book`, which is written to its file after a
 * change.
 */
#include "services/notifications/simulated/simulated_notifications.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/app/application.h"
#include "engine/assets/data_file.h"
#include "engine/core/log.h"
#include "engine/device/device.h"
#include "engine/net/http.h"
#include "server/configuration/app_config_root.h"
#include "services/notifications/simulated/notification_tray.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/loading/loading_v2_window.h"

IDeviceNotifications& NotificationPlatform::Notifications() {
    return SimulatedNotifications::Instance();
}
Routine NotificationPlatform::WaitForTray() {
    return SimulatedNotifications::Instance().ShowTrayAtStart();
}

namespace {
constexpr std::size_t TrayRoom = 50;

std::filesystem::path NotificationBookFile() {
    return Application::Get().Settings().Data / "simulated_notifications.json";
}

// Serves both as the token raised to the game and as the path of the fetch, so the two name the
// same device.
std::string SimulatedPushToken() {
    return "push-" + Device::Get().Id();
}

/// Fetches the pushes for this device from the server, which hands each push out once.
HttpCall FetchPushes() {
    // `Wake` and `SetConsent` run the fetch on the spot, so this bounds how long a silent server
    // can hold up a start or a return.
    constexpr int Timeout = 2;
    const std::string server = AppConfigRoot::Get().GetRootUrl(ServerType::Development);
    return Http::Get(server + "/pushes/" + SimulatedPushToken(), Timeout);
}
}  // namespace

// ---- its file

void SimulatedNotifications::Entry::Describe(Fields<Entry>& f) {
    f("Id", &Entry::Id);
    f("DueAt", &Entry::DueAt);
    f("IsPush", &Entry::IsPush);
    f("Content", &Entry::Content);
}

void SimulatedNotifications::Book::Describe(Fields<Book>& f) {
    f("Pending", &Book::Pending);
    f("Delivered", &Book::Delivered);
    f("HasConsent", &Book::HasConsent);
    f("LastNumber", &Book::LastNumber);
}

void SimulatedNotifications::OnCreate() {
    ShowsTray = !Application::Get().Settings().IsOffScreen;
    try {
        // Without a file the book keeps its defaults: no entries and no consent.
        if (const auto text = DataFile::Read(NotificationBookFile())) FromJson(*text, _book);
    } catch (const JsonError& e) {
        Log::Warning("the simulated notifications begin anew, since their file is damaged: {}", e.what());
        // Reading may have filled part of the book before it failed, so all of it is reset.
        _book = {};
    }
}

void SimulatedNotifications::WriteBook() const {
    if (!DataFile::Replace(NotificationBookFile(), ToJson(_book)))
        Log::Warning("the simulated notifications cannot write their file");
}

// ---- what the game asks of it

void SimulatedNotifications::Initialize() {
    if (_isInitialized) return;
    // Comes before the subscription to `Tick`, whose `DeliverDue(false)` would report what fell
    // due between runs as if it had come during play, instead of laying it in the tray.
    Wake();
    _isInitialized = true;
    Application::Get().Tick.Subscribe(this, [this] { OnTick(); });
    Application::Get().Paused.Subscribe(this, [this](bool isPaused) {
        if (!isPaused) OnReturn();
    });
    PushTokenReceived.Raise(SimulatedPushToken());
    // An entry opened before this call was only kept in `_tapped`, so the game hears of it here.
    if (const auto tapped = std::exchange(_tapped, {})) Report(*tapped, true);
}

void SimulatedNotifications::SetConsent(bool isGranted) {
    if (_book.HasConsent == isGranted) return;
    if (isGranted) FetchPushes().RunNow();  // what was pushed without the consent is dropped
    _book.HasConsent = isGranted;
    WriteBook();
}

// With the clock at 1000.4, `LastNumber` at 6 and a delay of 90000 ms, the id is "1000-7" and the
// entry is due at 1090.4. The counter is saved with the book, so it goes on counting in the next
// run.
std::string SimulatedNotifications::Schedule(std::chrono::milliseconds delay, NotificationContent content) {
    const double now = Clock::Get().UnixTime();
    // Puts the time into the notification's id, so that an id from another device's save cancels nothing on this one.
    std::string id = fmt::format("{:.0f}-{}", now, ++_book.LastNumber);
    const double dueAt = now + std::chrono::duration<double>(delay).count();
    // Keeps `Pending` sorted by due time, as `DeliverDue` looks only at the front. Entries due at
    // the same time stay in the order in which they were scheduled.
    const auto later = std::ranges::upper_bound(_book.Pending, dueAt, {}, &Entry::DueAt);
    _book.Pending.insert(later, {.Id = id, .DueAt = dueAt, .Content = std::move(content)});
    WriteBook();
    return id;
}

void SimulatedNotifications::Cancel(const std::string& id) {
    // An unknown id, or one already delivered, removes nothing and leaves the file alone.
    if (std::erase_if(_book.Pending, [&](const Entry& entry) { return entry.Id == id; })) WriteBook();
}

void SimulatedNotifications::CancelAllPending() {
    if (!std::exchange(_book.Pending, {}).empty()) WriteBook();
}

void SimulatedNotifications::ClearAllDelivered() {
    if (!std::exchange(_book.Delivered, {}).empty()) WriteBook();
}

// ---- deliveries

void SimulatedNotifications::Wake() {
    // Due notifications go first, so pushes fetched in the same call lie above them in the tray.
    DeliverDue(true);
    if (HasConsent()) TakePushes(FetchPushes().RunNow(), true);
}

void SimulatedNotifications::OnTick() {
    DeliverDue(false);
    // Lets one fetch run at a time: the exchange sets the flag and tells whether it was already
    // set. Consent is tested first, so that without it the flag stays clear.
    if (!HasConsent() || std::exchange(_isFetching, true)) return;
    FetchPushes().Then(this, [this](const HttpResult& answer) {
        _isFetching = false;
        TakePushes(answer, false);
    });
}

void SimulatedNotifications::DeliverDue(bool wasAway) {
    while (!_book.Pending.empty() && _book.Pending.front().DueAt <= Clock::Get().UnixTime()) {
        // The entry is taken out and the file written before it arrives. A listener may therefore
        // schedule or cancel during the report, and a game that stops there does not deliver the
        // entry again.
        const Entry due = std::move(_book.Pending.front());
        _book.Pending.erase(_book.Pending.begin());
        WriteBook();
        Arrive(due, wasAway);
    }
}

void SimulatedNotifications::TakePushes(const HttpResult& answer, bool wasAway) {
    // A failed fetch counts as no pushes.
    if (!answer.IsOk()) return;
    std::vector<Entry> pushes;
    try {
        FromJson(answer.Body, pushes);
    } catch (const JsonError& e) {
        return Log::Warning("the server's pushes cannot be read: {}", e.what());
    }
    for (Entry& push : pushes) {
        // Set here, whatever the server's text says, since `Report` chooses the event by it.
        push.IsPush = true;
        Arrive(push, wasAway);
    }
}

/// Delivers a notification or a push. During play the game gets it at once, a push as if the player had tapped it. A
/// push without a title is only meant for a running game, and is otherwise dropped.
void SimulatedNotifications::Arrive(const Entry& entry, bool wasAway) {
    if (!HasConsent()) return;
    if (!wasAway) return Report(entry, entry.IsPush);
    if (entry.Content.Title.empty()) return;
    // The oldest entry is at the front and makes room: the 51st delivery drops the first.
    if (_book.Delivered.size() >= TrayRoom) _book.Delivered.erase(_book.Delivered.begin());
    _book.Delivered.push_back(entry);
    WriteBook();
}

// A local notification that comes during play also goes out through `LocalNotificationOpened`, so
// a listener has to look at `IsOpened` to know whether it was tapped.
void SimulatedNotifications::Report(const Entry& entry, bool isOpened) {
    const DeviceNotification delivered{.Id = entry.Id,
                                       .Content = entry.Content,
                                       .Data = entry.IsPush ? entry.Content.UserInfo : NotificationPayload(),
                                       .IsOpened = isOpened,
                                       .HasStartedGame = _isStarting};
    (entry.IsPush ? RemoteNotificationOpened : LocalNotificationOpened).Raise(delivered);
}

// ---- the tray

Routine SimulatedNotifications::ShowTrayAtStart() {
    if (ShowsTray && !Delivered().empty()) {
        co_await WindowManager::WaitForWindowOpen<LoadingV2Window>();
        WindowManager::AddUnique<NotificationTray>(WindowPriority::OverOtherWindows);
        co_await WindowManager::WaitForWindowClose<NotificationTray>();
    }
    // Cleared only after the tray has closed, so that a tap in it is still reported with
    // `HasStartedGame`.
    _isStarting = false;
}

void SimulatedNotifications::OnReturn() {
    // A return caused by a tap reports just that entry. `Wake` is skipped, so whatever else fell
    // due comes with the next tick, as during play.
    if (const auto tapped = std::exchange(_tapped, {})) return Report(*tapped, true);
    // Compares the newest id and not the number of entries, which stays at 50 when a new one
    // pushes out the oldest.
    const std::string last = Delivered().empty() ? "" : Delivered().back().Id;
    Wake();
    if (ShowsTray && !Delivered().empty() && Delivered().back().Id != last)
        WindowManager::AddUnique<NotificationTray>(WindowPriority::OverOtherWindows);
}

void SimulatedNotifications::Open(const std::string& id) {
    const auto found = std::ranges::find(_book.Delivered, id, &Entry::Id);
    if (found == _book.Delivered.end()) return;
    // Copied, because the erase below invalidates `found`.
    const Entry entry = *found;
    _book.Delivered.erase(found);
    WriteBook();
    // During the start the game is told directly. Before `Initialize` the entry waits in
    // `_tapped`, and later it takes the way through pause and return.
    if (_isInitialized && _isStarting) return Report(entry, true);
    _tapped = entry;
    if (!_isInitialized) return;
    // Sends the game into the background and back, as a phone's player is outside the game when they tap a
    // notification.
    Application::Get().Pause();
    // The return calls `OnReturn`, which takes the entry out of `_tapped` and reports it.
    Application::Get().Resume();
}
