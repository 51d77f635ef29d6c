/*
 * Keeps the state and the stages of the running load and raises events as they advance. A load
 * runs from `StartLoading` to `FinishLoading`; outside it, reports of progress are dropped.
 */
#include "foundation/lifecycle/loading_manager.h"

#include <algorithm>

#include "ui/framework/windows/window_manager.h"
#include "ui/main/loading/loading_v2_window.h"

Routine LoadingManager::Load(GameState) {
    Initialize(this);
    co_return;
}

// Without a running load the state counts as `GameSession`, which gives 0.
int LoadingManager::GetStagesAmount() {
    const auto& progress = Instance()->_currentLoadingProgressArgs;
    switch (progress ? progress->GameState : GameState::GameSession) {
        case GameState::LoadingFromStart:
        case GameState::TransitToNewWorld:
            return 6;
        case GameState::LoadFriendWorld:
        case GameState::ReloadWithNewSave:
            return 3;
        case GameState::DownloadingUpdate:
            return 2;
        case GameState::GameSession:
            break;
    }
    return 0;
}

void LoadingManager::StartLoading(GameState state) {
    auto& progress = Instance()->_currentLoadingProgressArgs;
    // A second start changes nothing: the first load's state and stages stay.
    if (progress) return;
    progress = {state, {}};
    WindowManager::AddQueue<LoadingV2Window>(WindowPriority::OverOtherWindows);
}

void LoadingManager::FinishLoading() {
    LoadingManager& self = *Instance();
    // The load is cleared before the event, so its listeners already find none running. The
    // subscribers go only after the event, or nobody would hear of the end.
    self._currentLoadingProgressArgs.reset();
    self._onFinishLoading.Raise();
    self._onIncrementProgress.Clear();
    self._onIncrementSubProgress.Clear();
    self._onFinishLoading.Clear();
}

void LoadingManager::IncrementProgress(LoadingStage stage) {
    auto& progress = Instance()->_currentLoadingProgressArgs;
    if (!progress) return;
    const auto isSame = [&](const LoadingStage& begun) { return begun.LoadingSourceId == stage.LoadingSourceId; };
    if (std::any_of(progress->LoadingStages.begin(), progress->LoadingStages.end(), isSame)) return;
    // Listeners get a reference to the stored stage, not to the parameter. In a `std::list` it
    // stays valid when later stages are added.
    Instance()->_onIncrementProgress.Raise(progress->LoadingStages.emplace_back(stage));
}

void LoadingManager::IncrementSubProgress(LoadingStageType stage, int count) {
    auto& progress = Instance()->_currentLoadingProgressArgs;
    if (!progress || progress->LoadingStages.empty()) return;
    LoadingStage& current = progress->LoadingStages.back();
    // Only the latest stage counts on, so a late report for an earlier one is ignored.
    if (current.LoadingSourceId != stage || current.CurrentAmountOfSubStages > current.AmountOfSubStages) return;
    current.CurrentAmountOfSubStages += count;
    Instance()->_onIncrementSubProgress.Raise(current);
}
