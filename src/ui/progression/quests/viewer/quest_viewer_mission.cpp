/*
 * Fills one row of a quest's mission list and answers its search and skip buttons. The row keeps
 * only the ids of its quest and mission, and Mission() looks the state up afresh for each use.
 * InitialInitialize has to come first and needs a mission that exists, since it dereferences the
 * result unchecked. ShowProgress can run again at any time and leaves the row as it was if the
 * mission is gone.
 */
#include "ui/progression/quests/viewer/quest_viewer_mission.h"

#include <utility>

#include "engine/ui/controls/progress_bar.h"
#include "engine/ui/label.h"
#include "foundation/debug/debug_options.h"
#include "progression/quest_manager.h"
#include "progression/quests/quest_windows.h"
#include "progression/search_system.h"
#include "ui/framework/guidance/arrows.h"
#include "ui/framework/tips/tip_handler.h"
#include "ui/framework/windows/window.h"
#include "ui/progression/quests/quest_look.h"
#include "ui/progression/quests/quest_mission_helper.h"

void QuestViewerMission::InitialInitialize(const Params& params) {
    _params = params;
    const QuestLook::Mission look = QuestLook::Of(*Mission());
    _description->SetText(look.Text);
    ImagePointerHelper::TipInitialize(*_icon, look.TipSid, look.Icon);
    ShowProgress();
}

void QuestViewerMission::PointAtSearch() {
    LeaveRoomForArrow(140);
    UiArrowService::SetArrowOnTarget(UiArrow::Turn::Left, *_searchButton);
}

// Moves the text's right edge by the old room minus the new, so repeated calls do not add up: 140
// after 0 shifts it by -140, another 140 by nothing, and 0 then gives the 140 back.
void QuestViewerMission::LeaveRoomForArrow(float width) {
    RectTransform& text = _description->Area();
    text.SetOffsets(text.OffsetMin(), text.OffsetMax() + Vec2(std::exchange(_arrowRoom, width) - width, 0));
}

const MissionStateData* QuestViewerMission::Mission() const {
    QuestStateData* quest = QuestManager::Collection().GetById(_params.QuestId);
    return quest ? quest->GetMission(_params.MissionId) : nullptr;
}

void QuestViewerMission::ShowProgress() {
    const MissionStateData* mission = Mission();
    if (!mission) return;
    const int current = mission->CurrentAmount(), required = mission->RequiredAmount();
    _counter->SetText(fmt::format("{}/{}", current, required));
    // A mission that requires nothing shows a full bar instead of dividing by zero; 3 of 4 gives
    // 0.75.
    _bar->SetValue(required > 0 ? float(current) / float(required) : 1);
    // IsDone() of this row reads the check mark back, so its answer is as old as the last
    // ShowProgress.
    _check->SetActive(mission->IsDone());
    _searchButton->GetObject().SetActive(!mission->IsDone());
    _skipButton->SetActive(!mission->IsDone() && DebugOptions::Current().EnableSkipQuests);
}

void QuestViewerMission::OnSearch() {
    GetObject().GetAbove<IWindow>()->CleanUp();
    // A mission that was found proves that its quest exists, so the quest is looked up again
    // without a null check.
    if (const MissionStateData* mission = Mission())
        SearchSystem::SearchByQuest(*QuestManager::Collection().GetById(_params.QuestId)->Data, mission->Data,
                                    mission->CurrentAmount());
}

void QuestViewerMission::OnSkipButtonAction() {
    QuestMissionHelper::CompletedProcessCallback(_params.QuestId, _params.MissionId);
    QuestWindows::RefreshQuestButton();
    ShowProgress();
}

void QuestViewerMission::Describe(Fields<QuestViewerMission>& f) {
    using M = QuestViewerMission;
    f("counter", &M::_counter);
    f("description", &M::_description);
    f("bar", &M::_bar);
    f("icon", &M::_icon);
    f("searchButton", &M::_searchButton);
    f("check", &M::_check);
    f("skipButton", &M::_skipButton);
    f.Method("OnSearch", &M::OnSearch);
    f.Method("OnSkipButtonAction", &M::OnSkipButtonAction);
}
