#include "progression/updates_manager.h"

#include <algorithm>

#include "foundation/lookups/pointer_helper.h"
#include "server/configuration/app_config_root.h"
#include "server/time/unix_time.h"
#include "start/entry_point.h"
#include "tutorial/tutorial_manager.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/updates/update_window.h"

namespace {
const UpdateStartTime* StartOf(const std::string& updateId) {
    const auto* model = PointerHelper::LoadModel<PlatformUpdateDataModel>();
    const PlatformUpdate* platform = model ? model->GetData(int(AppConfigRoot::Get().CurrentAppStore)) : nullptr;
    return platform ? FirstWithId(platform->UpdatesOrder, &UpdateStartTime::UpdateId, updateId) : nullptr;
}
}  // namespace

Routine UpdatesManager::Load(GameState state) {
    Initialize(this);
    if (state != GameState::LoadingFromStart) co_return;
    FindUpdates();
    EntryPoint::OnWorldLoaded().Subscribe(this, CheckAvailableNewUpdate);
}

/// One update is announced; later ones count as begun, like all whose time has come and is not over.
void UpdatesManager::FindUpdates() {
    const auto* model = PointerHelper::LoadModel<UpdateDataModel>();
    if (!model) return DebugLogger::Error(this, "Error while initializing updates");
    const std::int64_t now = UnixTime::NowTime();
    for (const UpdateData& update : model->Collection().Items) {
        const UpdateStartTime* start = StartOf(update.Id);
        if (!start) continue;
        if (start->StartTime > now && !_announcedUpdate)
            _announcedUpdate = &update;
        else if (update.Duration == 0 || start->StartTime + std::int64_t(update.Duration) * 3600 > now)
            _startedUpdatesData.push_back(&update);
    }
    std::stable_sort(_startedUpdatesData.begin(), _startedUpdatesData.end(), [](const auto* a, const auto* b) {
        return StartOf(a->Id)->StartTime > StartOf(b->Id)->StartTime;
    });
}

const UpdateData* UpdatesManager::CurrentUpdate() {
    return Instance() && !Instance()->_startedUpdatesData.empty() ? Instance()->_startedUpdatesData.front() : nullptr;
}

std::int64_t UpdatesManager::StartTimeOf(const std::string& updateId) {
    const UpdateStartTime* start = StartOf(updateId);
    return start ? start->StartTime : 0;
}

void UpdatesManager::CheckAvailableNewUpdate() {
    const UpdateData* current = CurrentUpdate();
    if (current && AnnouncedUpdate() && !IsViewedUpdate(current->Id) && !TutorialManager::IsTutorialActive())
        WindowManager::AddUnique<UpdateWindow>(WindowPriority::Low);
}
