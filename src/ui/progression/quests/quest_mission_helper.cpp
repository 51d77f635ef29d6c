/*
 * Picks the picture and the tip that stand for a mission, and can complete one by force. Both
 * choices prefer the first recipe and fall back to the first target, so a change to that order
 * belongs in the shared helpers.
 */
#include "ui/progression/quests/quest_mission_helper.h"

#include "engine/core/log.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/pictures.h"
#include "gamedata/economy/crafting_data_model.h"
#include "progression/quest_manager.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/progression/quests/viewer/quest_viewer_better_window.h"

namespace {

const CraftingDataItem* FirstRecipeOf(const MissionData& mission) {
    return mission.Crafting.empty() ? nullptr : PointerHelper::LoadData<CraftingDataModel>(mission.Crafting.front());
}

}  // namespace

int QuestMissionHelper::FirstTargetOf(const MissionData& mission) {
    return mission.Target.empty() ? 0 : mission.Target.front();
}

const Sprite* QuestMissionHelper::GetSpriteByMission(const MissionStateData* mission) {
    if (!mission) {
        Log::Error("stateData == null");
        return nullptr;
    }
    const CraftingDataItem* recipe = FirstRecipeOf(mission->Data);
    // The picture uses the recipe's `OutViewId`, whereas the tip uses its `VisualRecipeId`; the
    // two needn't be the same sid.
    const int sid = recipe ? recipe->OutViewId() : FirstTargetOf(mission->Data);
    if (!sid) return nullptr;
    // All zones share one icon and return before the item lookup.
    if (!recipe && AdminDataHelper::IsZone(sid)) return PointerHelper::LoadSprite("QX_Zone_Icon");
    return PointerHelper::LoadSprite(AdminDataHelper::GetModel()->GetItem(sid)->Preview);
}

int QuestMissionHelper::GetMissionsTipsSid(const MissionStateData& mission) {
    const CraftingDataItem* recipe = FirstRecipeOf(mission.Data);
    return recipe ? recipe->VisualRecipeId : FirstTargetOf(mission.Data);
}

bool QuestMissionHelper::IsSubstractionMission(const MissionStateData& mission) {
    return mission.Data.Event == EventType::RemoveFromStock;
}

void QuestMissionHelper::CompletedProcessCallback(int questId, int missionId) {
    QuestStateData* quest = QuestManager::Collection().GetById(questId);
    MissionStateData* mission = quest ? quest->GetMission(missionId) : nullptr;
    // Covers an unknown quest as well as an unknown mission, since the mission stays null in both
    // cases.
    if (!mission) return;
    mission->SetCurrentAmount(mission->RequiredAmount());
    // Has to follow the new amount and come before the tests below, which read the quest's state.
    quest->UpdateState();
    const bool isOver = quest->IsReadyToFinish() || quest->IsFinished();
    if (isOver && WindowManager::IsWindowOpen<QuestViewerBetterWindow>())
        WindowManager::Get<QuestViewerBetterWindow>()->CleanUp();
}
