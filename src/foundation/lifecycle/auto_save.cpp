/*
 * Goes through the managers and saves those that have records and ask for automatic saving, either
 * spread over frames or all in one go.
 */
#include "foundation/lifecycle/auto_save.h"

#include "engine/core/log.h"
#include "save/savable.h"
#include "server/reachability/internet_reachability_manager.h"

namespace {

// Managers that are not `ISavableV2` are skipped. A failure is logged here, so the next manager
// still gets its turn.
void Save(const ManagerType& type, IManager& manager) {
    auto* savable = dynamic_cast<ISavableV2*>(&manager);
    if (!savable || !savable->IsNeedSaveAuto()) return;
    try {
        savable->SaveData();
    } catch (const std::exception& e) {
        Log::Error("{} cannot be saved: {}", type.Name, e.what());
    }
}

}  // namespace

Routine AutoSave::Process(Managers& managers) {
    for (;;) {
        // The wait starts after a full round, so rounds are 15 seconds plus one frame per manager
        // apart.
        co_await Seconds(AutoSaveInterval);
        Log::Info("AutoSave");
        for (const auto& [type, manager] : managers) {
            co_await EndOfFrame();
            Save(*type, *manager);
        }
    }
}

void AutoSave::ForceAutoSave(Managers& managers) {
    for (const auto& [type, manager] : managers) Save(*type, *manager);
}

Routine AutoSave::SyncProcess(Managers&) {
    co_await InternetReachabilityManager::Verification(true, true);
    co_await Until(InternetReachabilityManager::IsOnline);
}
