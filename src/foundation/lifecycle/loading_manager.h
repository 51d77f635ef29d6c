#pragma once
#include <list>
#include <optional>

#include "engine/core/event.h"
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

enum class LoadingStageType {
    LoadAssetBundlesAdminData,
    SendSocialRequests,
    LoadAssetBundlesStartup,
    LoadAssetBundlesMap,
    LoadGrid,
    LoadWorldManagers
};

/// One stage of a load, as the loading screen shows it: how many bytes or buildings are loaded, out of how many.
struct LoadingStage {
    LoadingStageType LoadingSourceId{};
    int AmountOfSubStages = 0;
    bool IsShowDownloadProgress = false;  // shown as a download, with sizes
    int CurrentAmountOfSubStages = 0;
};

/// Tells the loading screen how far the current load has come:
///
///     LoadingManager::IncrementProgress({LoadingStageType::LoadGrid, lines});
///     LoadingManager::IncrementSubProgress(LoadingStageType::LoadGrid, 1);       // for each line
class LoadingManager final : public Representative<LoadingManager>, public IManager {
public:
    /// The events for a new stage, for progress within a stage, and for the end of the load. All three lose their
    /// subscribers then.
    static Event<LoadingStage&>& OnIncrementProgress() { return Instance()->_onIncrementProgress; }
    static Event<LoadingStage&>& OnIncrementSubProgress() { return Instance()->_onIncrementSubProgress; }
    static Event<>& OnFinishLoading() { return Instance()->_onFinishLoading; }

    /// Opens the loading screen, unless a load is already running.
    static void StartLoading(GameState state);
    static void FinishLoading();
    /// Begins a stage of the load, unless the load has had a stage of this kind already.
    static void IncrementProgress(LoadingStage stage);
    static void IncrementSubProgress(LoadingStageType stage, int count);

    static int GetStagesAmount();

    Routine Load(GameState state) override;

private:
    struct LoadingProgressArgs {
        ::GameState GameState;
        std::list<LoadingStage> LoadingStages;  // the stages begun so far; the last is the current one
    };
    std::optional<LoadingProgressArgs> _currentLoadingProgressArgs;
    Event<LoadingStage&> _onIncrementProgress, _onIncrementSubProgress;
    Event<> _onFinishLoading;
};
