/*
 * Turns the player's current quests into bubble data and remembers, by quest and mission, what was
 * done when last looked at. UpdateContentData rebuilds that record; IsHaveNewQuests compares only
 * the set of quests with it, and TakeQuestWithNewMissions compares and updates single missions. A
 * separate set of quest ids decides which bubbles carry the sign. Pressing opens the viewer, while
 * searching hands the first open mission to the search system.
 */
#include "ui/progression/quests/bubbles/quest_bubbles_service.h"

#include <algorithm>
#include <utility>

#include "foundation/lookups/admin_data_helper.h"
#include "progression/quest_manager.h"
#include "progression/search_system.h"
#include "progression/updates_manager.h"
#include "tutorial/tutorial_manager.h"
#include "ui/framework/guidance/pointer_element.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/progression/quests/quest_look.h"
#include "ui/progression/quests/viewer/quest_viewer_better_window.h"

std::vector<QuestStateData*> QuestBubblesService::ListedQuests() {
    const std::vector<std::string> updates = UpdatesManager::DownloadedUpdateIds();
    std::vector<QuestStateData*> quests = QuestManager::Collection().Get(QuestStateType::Current);
    // Drops quests whose update is not downloaded; only this local list shrinks.
    std::erase_if(quests,
                  [&](const QuestStateData* quest) { return !std::ranges::count(updates, quest->Data->UpdateId); });
    return quests;
}

std::vector<BubbleParams> QuestBubblesService::UpdateContentData() {
    std::vector<BubbleParams> bubbles;
    _currentQuests.clear();
    for (const QuestStateData* quest : ListedQuests()) {
        // Recorded before the skip below: a quest without a bubble must still count as known, or
        // IsHaveNewQuests would ask for a refill each time.
        std::map<int, bool>& missionsDone = _currentQuests[quest->QuestId];
        for (const MissionStateData& mission : quest->Missions)
            if (!missionsDone.emplace(mission.Id, mission.IsDone()).second)
                Log::Error("QuestBubbleService missionDict add error, quest id:{}", quest->QuestId);
        if (quest->Missions.empty() || (quest->Unindexed() && TutorialManager::IsTutorialActive())) continue;
        // The first fill marks its quests as shown before GetParams reads the set, so only later
        // arrivals get a sign.
        if (!_wasFirstStart) _wasShownQuestsId.insert(quest->QuestId);
        bubbles.push_back(GetParams(*quest));
    }
    _wasFirstStart = true;
    return bubbles;
}

BubbleParams QuestBubblesService::GetParams(const QuestStateData& quest) const {
    using enum BubbleParams::ColorPalette;
    const MissionStateData* open = QuestLook::FirstOpenMission(quest);
    // With every mission done there is no open one, and the first is shown instead. The quest must
    // have at least one mission, since front() is not defined for an empty list.
    const QuestLook::Mission look = QuestLook::Of(open ? *open : quest.Missions.front());
    const std::vector<int>& targets = quest.Missions.front().Data.Target;
    // MissionCount is the number not yet done: three missions with one done give "2".
    return {.QuestId = quest.QuestId,
            .IconSprite = look.Icon,
            .IsMaterial = !targets.empty() && AdminDataHelper::IsMaterial(targets.front()),
            .IsNeedSign = !_wasShownQuestsId.contains(quest.QuestId),
            .MissionCount = std::to_string(std::ranges::count(quest.Missions, false, &MissionStateData::IsDone)),
            .InformHead = QuestLook::TitleOf(*quest.Data),
            .InformDescription = look.Text,
            .Palette = quest.Data->IsAdditionalBranch ? Blue : Yellow};
}

bool QuestBubblesService::IsHaveNewQuests() const {
    const std::vector<QuestStateData*> quests = ListedQuests();
    const auto isKnown = [this](const QuestStateData* quest) { return _currentQuests.contains(quest->QuestId); };
    // Sizes alone would miss a swap: from quests 1 and 2 to 1 and 3 both counts are 2, but 3 is
    // unknown.
    return quests.size() != _currentQuests.size() || !std::ranges::all_of(quests, isKnown);
}

const QuestStateData* QuestBubblesService::TakeQuestWithNewMissions() {
    // The search ends at the first difference, so a quest with two changed missions comes back in
    // two calls.
    for (const QuestStateData* quest : ListedQuests())
        for (const MissionStateData& mission : quest->Missions)
            if (std::exchange(_currentQuests[quest->QuestId][mission.Id], mission.IsDone()) != mission.IsDone())
                return quest;
    return nullptr;
}

void QuestBubblesService::Press(int questId) {
    UISystem::PointerElement()->Hide();
    _wasShownQuestsId.insert(questId);
    QuestManager::SelectedIdentifier() = questId;
    QuestViewerBetterWindow::Params params;
    params.QuestSelected = questId;
    WindowManager::AddUnique<QuestViewerBetterWindow>(WindowPriority::High, std::move(params));
}

void QuestBubblesService::Search(int questId) {
    const QuestStateData* quest = QuestManager::Collection().GetById(questId);
    if (const MissionStateData* mission = quest ? QuestLook::FirstOpenMission(*quest) : nullptr)
        SearchSystem::SearchByQuest(*quest->Data, mission->Data, mission->CurrentAmount());
}
