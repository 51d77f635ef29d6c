#pragma once
#include <string>
#include <vector>

#include "engine/motion/curve.h"
#include "foundation/scene/coroutine_hosts.h"

class CelebrationController;
class LoadingV2Window;

/// Holds what the start scene hands to code anywhere: the names of templates, empty until the templates exist, and a
/// few of its objects:
///
///     SceneNavigator::Instance().LoadingWindow->StartAsync(world);
///
/// `SceneNavigator` also hosts the routines that a failed load must not stop.
class SceneNavigator : public HiddenSingleton<SceneNavigator> {
public:
    using HiddenSingleton::Instance;

    static RoutineHost& CoroutineStarter() { return Instance().GetObject().GetOrAdd<::CoroutineStarter>(); }
    static RoutineHandle StartCoroutine(Routine routine) { return CoroutineStarter().Start(std::move(routine)); }
    /// How much time a long list may take in one frame to make its elements.
    static constexpr double FrameSplittingMilliseconds = 0.4;

    // ---- over buildings and in the world
    std::string CompositionPrefab, UnitPrefab, ZonePrefab, TimerViewOriginal;
    std::string NotificationView, OrderHouseNotificationView, WishNotification, SpecNotification,
        SmartInvaderNotification;
    std::string UpgradeCompleteParticle, UnitProcessUpgradeParticleSystem, WorkerElementDustParticle;
    std::string GetUnitGridCellPrefab;
    std::vector<std::string> GetArrowsGridCellListPrefab, GetResourceCircleList;
    std::string WorldArrowPrefab, TransitionMapPrefab, MapEditorPrefab;
    // ---- over the interface
    std::string MaterialRewardPrefab, ExpensePopUpTextOriginal, IncomePopUpTextOriginal, UiArrowPrefab;

    Ref<Object> SfxAudioSource;
    Ref<LoadingV2Window> LoadingWindow;
    Curve QuestAnimCurve;
    Ref<::CelebrationController> CelebrationController;

    static void Describe(Fields<SceneNavigator>& f);
};
