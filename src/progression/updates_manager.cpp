/*
 * Sorts the content updates by their start times in the current app store into one announced
 * update and a list of started ones. `FindUpdates` does this when the game starts and schedules a
 * notification for the announced one. The lookups read these results and ask the content, quest
 * and network managers for the rest. Nothing here moves an update from announced to started as
 * time passes. Once the world is loaded, `CheckAvailableNewUpdate` may open the update window.
 */
#include "progression/updates_manager.h"

#include <algorithm>

#include "content/content_manager.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/lookups/design_data.h"
#include "progression/quest_manager.h"
#include "progression/quests/quest_collection_service.h"
#include "server/configuration/app_config_root.h"
#include "server/reachability/internet_reachability_manager.h"
#include "server/time/unix_time.h"
#include "services/notifications/push_notification_manager.h"
#include "tutorial/tutorial_manager.h"
#include "ui/framework/windows/unasked_windows.h"
#include "ui/main/updates/update_window.h"

namespace {
// Null when the design data has no entry for this app store, or when the store's order does not
// list the update.
const UpdateStartTime* StartOf(const std::string& updateId) {
    const auto* model = PointerHelper::LoadModel<PlatformUpdateDataModel>();
    const PlatformUpdate* platform = model ? model->GetData(int(AppConfigRoot::Get().CurrentAppStore)) : nullptr;
    return platform ? FirstWithId(platform->UpdatesOrder, &UpdateStartTime::UpdateId, updateId) : nullptr;
}
}  // namespace

Routine UpdatesManager::Load(GameState state) {
    Initialize(this);
    // Other loads keep the earlier results: `FindUpdates` appends to the list, so running it again
    // would list updates twice.
    if (state != GameState::LoadingFromStart) co_return;
    FindUpdates();
    PlayState::OnWorldLoaded().Subscribe(this, CheckAvailableNewUpdate);
}

/// Finds the content update to announce, the first one still to come, and lists those that have begun and are not over.
/// All later updates are listed as begun, too.
void UpdatesManager::FindUpdates() {
    const auto* model = PointerHelper::LoadModel<UpdateDataModel>();
    if (!model) return DebugLogger::Error(this, "Error while initializing updates");
    const std::int64_t now = UnixTime::NowTime();
    for (const UpdateData& update : model->Collection().Items) {
        const UpdateStartTime* start = StartOf(update.Id);
        // An update without a start in this store is ignored. The sort below relies on that, as it
        // reads the start of each listed update without a null check.
        if (!start) continue;
        // `Duration` is in hours, and 0 means without end: 2 hours from a start at 1000 last until
        // 8200. Widening it before the multiplication keeps long durations from overflowing an
        // `int`.
        if (start->StartTime > now && !_announcedUpdate)
            _announcedUpdate = &update;
        else if (update.Duration == 0 || start->StartTime + std::int64_t(update.Duration) * 3600 > now)
            _startedUpdatesData.push_back(&update);
    }
    // Latest start first, as `CurrentUpdate` takes the front. Updates that start together keep
    // their order from the design data.
    std::stable_sort(_startedUpdatesData.begin(), _startedUpdatesData.end(), [](const auto* a, const auto* b) {
        return StartOf(a->Id)->StartTime > StartOf(b->Id)->StartTime;
    });
    if (_announcedUpdate) SetPushNotification(*_announcedUpdate);
}

void UpdatesManager::SetPushNotification(const WorldUpdateData& announcedUpdate) {
    LocalNotificationService& local = PushNotificationManager::Local();
    local.Cancel().ByNotificationEvent(NotificationEvent::StartEvent);  // an earlier start of the game announced it too
    local.Schedule().LocalNotification(std::int64_t(StartTimeOf(announcedUpdate.Id)), NotificationEvent::StartEvent,
                                       NotificationCategory::ImportantEvents, true);
}

const UpdateData* UpdatesManager::CurrentUpdate() {
    return Instance() && !Instance()->_startedUpdatesData.empty() ? Instance()->_startedUpdatesData.front() : nullptr;
}

std::vector<std::string> UpdatesManager::GetAllAvailableUpdateIds() {
    std::vector<std::string> ids;
    for (const UpdateData* update : StartedUpdatesData()) ids.push_back(update->Id);
    return ids;
}

// Orders that the design data does not know are left out.
std::vector<std::string> UpdatesManager::DownloadedUpdateIds() {
    std::vector<std::string> ids;
    for (const int order : ContentManager::DownloadedUpdates())
        if (const UpdateData* update = GetUpdateDataByOrder(order)) ids.push_back(update->Id);
    return ids;
}

bool UpdatesManager::IsUpdateAvailable(const std::string& updateId) {
    return std::ranges::any_of(StartedUpdatesData(), [&](const UpdateData* update) { return update->Id == updateId; });
}

// The current update is also in the started list, so it has to be tested before
// `IsUpdateAvailable`, or it would count as `Passed`. An update that was over when the lists were
// made is in neither place and gives `Undefined`.
UpdatesManager::UpdateTypeByTime UpdatesManager::GetUpdateTypeById(const std::string& updateId) {
    if (CurrentUpdate() && CurrentUpdate()->Id == updateId) return UpdateTypeByTime::Current;
    if (AnnouncedUpdate() && AnnouncedUpdate()->Id == updateId) return UpdateTypeByTime::Announce;
    return IsUpdateAvailable(updateId) ? UpdateTypeByTime::Passed : UpdateTypeByTime::Undefined;
}

/// Tells where a content update stands. `IsInDownloadQueue` stays false, as updates come with their worlds.
UpdatesManager::UpdateConfig UpdatesManager::GetUpdateConfig(const UpdateData& update) {
    UpdateConfig config;
    config.UpdateTypeByTime = GetUpdateTypeById(update.Id);
    if (QuestManager::Collection().IsUpdateReached(update.Id)) config.UpdateTypeByQuest = UpdateTypeByQuest::Available;
    config.IsDownloaded = std::ranges::count(ContentManager::DownloadedUpdates(), update.Order) > 0;
    config.IsDownloading = ContentManager::IsThisCurrentlyDownloadingUpdate(update.Order);
    // Being offline does not change this; `IsNoInternet` reports it separately.
    config.IsAvailableForDownload = !config.IsDownloaded && !config.IsDownloading;
    config.IsNoInternet = InternetReachabilityManager::Status() == NetStatus::Offline;
    return config;
}

// The result points into the loaded model, so the caller does not own it.
const UpdateData* UpdatesManager::GetUpdateDataByOrder(int order) {
    const auto* model = PointerHelper::LoadModel<UpdateDataModel>();
    if (!model) return nullptr;
    const std::vector<UpdateData>& updates = model->Collection().Items;
    const auto found = std::ranges::find(updates, order, &UpdateData::Order);
    return found == updates.end() ? nullptr : &*found;
}

// 0 stands for an update without a start in this store. The announced update has one, as
// `FindUpdates` skips those without.
std::int64_t UpdatesManager::StartTimeOf(const std::string& updateId) {
    const UpdateStartTime* start = StartOf(updateId);
    return start ? start->StartTime : 0;
}

// Opens the window only while there is both a current and an announced update, the current one has
// not been viewed yet and no tutorial is running.
void UpdatesManager::CheckAvailableNewUpdate() {
    const UpdateData* current = CurrentUpdate();
    if (current && AnnouncedUpdate() && !IsViewedUpdate(current->Id) && !TutorialManager::IsTutorialActive())
        UnaskedWindows::Open<UpdateWindow>(Unasked::News, WindowPriority::Low);
}
