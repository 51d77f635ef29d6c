/*
 * Makes managers and loads them one after another, and takes existing ones through unloading and
 * loading again. A manager's stored data is read before its `Load` runs. Failures in making or in
 * `Load` reach `EntryPoint::ExceptionHandler`, which ends the load.
 */
#include "start/managers_creator.h"

#include "engine/core/clock.h"
#include "engine/core/log.h"
#include "engine/core/text/numbers.h"
#include "foundation/cloud/cloud_services_manager.h"
#include "save/savable.h"
#include "server/configuration/app_config_root.h"
#include "start/entry_point.h"
#include "ui/framework/windows/window_manager.h"
#include "world/world_manager.h"

namespace {

void LogStep(std::string_view step, const Stopwatch& watch, const ManagerType& type) {
    if (AppConfigRoot::Get().BuildProfile.IsLogEnable())
        CloudServicesManager::CrashReport.DoubleLog(
            fmt::format("[{}]\t{}\t{}", step, ElapsedTime(watch.Seconds()), type.Name));
}

void LoadData(IManager& manager) {
    if (auto* savable = dynamic_cast<ISavableV2*>(&manager)) savable->LoadData();
}

Routine LoadManager(IManager& manager, const ManagerType& type, GameState state) {
    std::string& failing = PlayState::Get().FailingManager;
    // Clears the name before throwing, so that the next load of this manager can succeed.
    if (failing == type.Name) {
        failing.clear();
        throw std::runtime_error(fmt::format("{} was told to fail", type.Name));
    }
    const Stopwatch watch;
    co_await manager.Load(state);
    LogStep("LoadManagerCallback", watch, type);
}

/// Runs a step of a load. False when it failed, and so ended the load.
template <class Step>
bool Succeeds(Step step) {
    // The handler stops the entry point's routines, but the caller is still running at this
    // moment, so it must check the result and leave by itself.
    try {
        step();
        return true;
    } catch (...) {
        EntryPoint::ExceptionHandler(std::current_exception());
        return false;
    }
}

}  // namespace

Routine ManagersCreator::AddManagers(Managers& usedManagers, const ManagersKeeper::Types& types, GameState state) {
    for (const ManagerType* type : types) {
        // Lists may overlap with what exists: a manager made earlier is neither made nor loaded
        // twice.
        if (usedManagers.Contains(type)) continue;
        // The right side is evaluated first, so if `Make` throws, no empty entry stays behind.
        const auto create = [&] { usedManagers[type] = type->Make(); };
        if (!Succeeds(create)) {
            Log::Error("<color=red> [LoadManagerCallback]\t{}\t{}</color>", ElapsedTime(0), type->Name);
            co_return;
        }
        IManager& manager = **usedManagers.Find(type);
        const Stopwatch watch;
        LoadData(manager);
        LogStep("LoadManagerData", watch, *type);
        co_await EntryPoint::StartProcess(LoadManager(manager, *type, state));
    }
}

Routine ManagersCreator::ReloadManager(Managers& currentManagers, const ManagerType& type, bool needUnload,
                                       GameState state) {
    if (!currentManagers.Contains(&type)) co_return;
    IManager& manager = **currentManagers.Find(&type);
    if (AppConfigRoot::Get().BuildProfile.IsLogEnable())
        CloudServicesManager::CrashReport.DoubleLog(fmt::format("Reload manager[{}]", type.Name));
    const auto unload = [&] { manager.Unload(state); };
    const auto loadData = [&] { LoadData(manager); };
    // Reads the data even if unloading failed, but `Load` runs only when both steps succeeded.
    const bool isUnloaded = !needUnload || Succeeds(unload);
    const bool hasData = Succeeds(loadData);
    if (isUnloaded && hasData) co_await EntryPoint::StartProcess(LoadManager(manager, type, state));
}

Routine ManagersCreator::ReloadManagers(Managers& currentManagers, GameState state, WorldName world) {
    WindowManager::CloseWindowsOfCity();
    // Copies the types first, so that the order stays fixed over the frames that follow.
    std::vector<const ManagerType*> types;
    for (const auto& [type, manager] : currentManagers) types.push_back(type);
    // Unloads backwards: managers made as A, B, C unload as C, B, A and load again as A, B, C, so
    // each can use those before it.
    for (auto type = types.rbegin(); type != types.rend(); ++type) {
        const Stopwatch watch;
        (*currentManagers.Find(*type))->Unload(state);
        LogStep("UnloadManagerCallback", watch, **type);
        // Managers made after this one have by now unloaded under the old world's name; all load
        // under the new one.
        if (*type == &TypeOfManager<WorldManager>()) WorldManager::SetCurrentWorldName(world);
        co_await NextFrame();
    }
    for (const ManagerType* type : types) co_await ReloadManager(currentManagers, *type, false, state);
}
