/*
 * Tells the field description which name belongs to which member of the navigator. The names of
 * single templates are all plain strings, so they go through one table and a loop. The lists,
 * references and the curve have other types and are passed one by one.
 */
#include "foundation/scene/scene_navigator.h"

#include "ui/framework/rewards/celebration_controller.h"
#include "ui/main/loading/loading_v2_window.h"

void SceneNavigator::Describe(Fields<SceneNavigator>& f) {
    using S = SceneNavigator;
    // Pointers to members need no navigator object, so the table can be a compile-time constant.
    // Each entry must point to a single `std::string`; a list of names does not fit and is passed
    // below. The text on the left is independent of the member's name: renaming a member alone
    // does not change the name under which it is described.
    constexpr std::pair<const char*, std::string S::*> templates[] = {
        {"CompositionPrefab", &S::CompositionPrefab},
        {"UnitPrefab", &S::UnitPrefab},
        {"ZonePrefab", &S::ZonePrefab},
        {"TimerViewOriginal", &S::TimerViewOriginal},
        {"NotificationView", &S::NotificationView},
        {"OrderHouseNotificationView", &S::OrderHouseNotificationView},
        {"WishNotification", &S::WishNotification},
        {"SpecNotification", &S::SpecNotification},
        {"SmartInvaderNotification", &S::SmartInvaderNotification},
        {"UpgradeCompleteParticle", &S::UpgradeCompleteParticle},
        {"UnitProcessUpgradeParticleSystem", &S::UnitProcessUpgradeParticleSystem},
        {"WorkerElementDustParticle", &S::WorkerElementDustParticle},
        {"GetUnitGridCellPrefab", &S::GetUnitGridCellPrefab},
        {"WorldArrowPrefab", &S::WorldArrowPrefab},
        {"TransitionMapPrefab", &S::TransitionMapPrefab},
        {"MapEditorPrefab", &S::MapEditorPrefab},
        {"MaterialRewardPrefab", &S::MaterialRewardPrefab},
        {"ExpensePopUpTextOriginal", &S::ExpensePopUpTextOriginal},
        {"IncomePopUpTextOriginal", &S::IncomePopUpTextOriginal},
        {"UiArrowPrefab", &S::UiArrowPrefab}};
    for (const auto& [name, member] : templates) f(name, member);
    f("GetArrowsGridCellListPrefab", &S::GetArrowsGridCellListPrefab);
    f("GetResourceCircleList", &S::GetResourceCircleList);
    f("SfxAudioSource", &S::SfxAudioSource);
    f("LoadingWindow", &S::LoadingWindow);
    f("CelebrationController", &S::CelebrationController);
    f("QuestAnimCurve", &S::QuestAnimCurve);
}
