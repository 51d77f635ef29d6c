/*
 * Starts quests, queues them when they are ready to finish, and pays them one after another.
 * `Update` starts what follows finished quests, `SetQuestAsReadyToFinish` fills the queue, and
 * `AddWindowByFirstCompletionQueue` takes one quest from it. `FinishQuest` pays that quest, calls
 * `Update` for its followers and returns to the queue, so a row of dialogs runs through these two
 * functions in turn. The queue holds only ids; the quests' states are what it is rebuilt from
 * after a load.
 */
#include "progression/quests/primary_data_management_sub_service.h"

#include <algorithm>

#include "economy/account/user_manager.h"
#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "economy/stock/stock_manager.h"
#include "engine/core/log.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/lookups/constant_lists.h"
#include "progression/quests/quest_services.h"
#include "progression/quests/quest_tree.h"
#include "progression/quests/quest_windows.h"
#include "social/visit_friend_service.h"
#include "tutorial/tutorial_manager.h"

namespace {

void TellStart(const QuestStateData& quest) {
    std::vector<int> missions;
    for (const MissionStateData& mission : quest.Missions) missions.push_back(mission.Id);
    EventListener::OnDataUpdate(QuestEventData(EventType::StartQuest, quest.QuestId, std::move(missions)));
}

// Stops at the first unavailable quest on each branch and walks through quests in other states. If
// finished quest 1 has the children 2, finished, and 3, unavailable, and 4 below 2 is unavailable,
// the result is 3 and 4, but nothing below them.
std::vector<QuestStateData*> NearestUnavailable(QuestStateData& top) {
    std::vector<QuestStateData*> found, stack{&top};
    while (!stack.empty()) {
        QuestStateData* quest = stack.back();
        stack.pop_back();
        if (quest->IsUnavailable())
            found.push_back(quest);
        else
            stack.insert(stack.end(), quest->Childs.begin(), quest->Childs.end());
    }
    return found;
}

/// Goes down the tree through quests that only play a dialog, adds them to `passed`, and starts the quests below them.
void PassDialogs(QuestStateData& first, std::vector<QuestStateData*>& passed) {
    // Leaves the dialogs' own states alone: the caller decides whether to queue those in `passed`.
    std::vector<QuestStateData*> stack{&first};
    while (!stack.empty()) {
        passed.push_back(stack.back());
        stack.pop_back();
        for (QuestStateData* child : passed.back()->Childs) {
            if (child->IsEmpty())
                stack.push_back(child);
            else
                PrimaryDataManagementSubService::SetQuestCurrent(*child);
        }
    }
}

}  // namespace

// ---- beginning

std::vector<QuestStateData*> PrimaryDataManagementSubService::Update() {
    std::vector<QuestStateData*> dialogs;
    for (QuestStateData& quest : _tree.All()) {
        if (!quest.IsCurrentPossible()) continue;
        if (QuestRestoreOrderService::IsHaveCurrentQuestInBranch(quest)) break;
        quest.IsEmpty() ? PassDialogs(quest, dialogs) : SetQuestCurrent(quest);
    }
    return dialogs;
}

void PrimaryDataManagementSubService::SetQuestCurrent(QuestStateData& quest) {
    std::vector<QuestStateData*> targets;
    // A quest that is current or ready to finish, and not marked as unindexed, yields no targets,
    // so a repeated call does not start it again.
    if (quest.IsUnavailable() || quest.Unindexed())
        targets = {&quest};
    else if (quest.IsFinished())
        targets = NearestUnavailable(quest);
    for (QuestStateData* target : targets) {
        // The state changes before the event is sent, so that listeners already find the quest
        // current. The targets were gathered beforehand, so such listeners cannot disturb the walk
        // through the tree.
        target->SetStateType(QuestStateType::Current);
        target->SetUnindexed(false);
        TellStart(*target);
    }
}

void PrimaryDataManagementSubService::ForceQuestAsCurrent(int questId) {
    QuestStateData* quest = _tree.Find(questId);
    if (!quest) return Log::Info(" Quest id - {} aren't exist into a quest tree.", questId);
    quest->SetUnindexed(false);
    // A quest that only plays a dialog is not started here; it just loses its unindexed mark.
    if (quest->IsEmpty()) return;
    quest->SetStateType(QuestStateType::Current);
    quest->UpdateState();
    TellStart(*quest);
}

// ---- ending

void PrimaryDataManagementSubService::SetQuestAsReadyToFinish(QuestStateData& quest) {
    const int id = quest.QuestId;
    const bool isQueued = std::ranges::find(_completionQueue, id) != _completionQueue.end();
    if (quest.IsFinished() || isQueued) return;
    if (std::ranges::count(ListConstant::RateUsQuests, id)) QuestWindows::AskForRating();
    if (!QuestWindows::IsRewardOffered(id)) _completionQueue.push_back(id);
    quest.SetStateType(QuestStateType::ReadyToFinish);
    // Opens these parts of the interface as soon as the quest is ready, before its reward is
    // taken.
    for (const MainInterfaceElement element : quest.Data->UnlockUi) UserManager::MainUi().SetEnabled(element, true);
    if (!quest.Data->UnlockUi.empty() && PlayState::IsWorldLoaded()) QuestWindows::RefreshMainScreen();
}

void PrimaryDataManagementSubService::AddWindowByFirstCompletionQueue() {
    // Opens no window during a load, when there is no stock to pay a quest's reward into: another quest's window may
    // close just then, and ask for the next one.
    if (!_isWorking || VisitFriendService::IsVisitingFriend()) return;
    // Drops queued quests that are finished by now, or have left the design data: they need no window.
    std::erase_if(_completionQueue, [&](int id) { return !_tree.Find(id) || !_tree.Find(id)->IsReadyToFinish(); });
    const QuestStateData* next = GetCompletionQueueFirstQuest();
    if (!next) {
        if (!PlayState::IsWorldLoaded()) return;
        // Nothing is queued for this town, so looks for current quests whose missions are done
        // already.
        CheckTreeForAutoCompletePresence();
        return QuestWindows::RefreshQuestButton();
    }
    // The quest stays in the queue for a later call.
    if (!QuestWindows::AreWelcome()) return;

    const QuestStateData& quest = *next;
    // Removed before anything is shown or paid, since both lead back to this function, which would
    // otherwise pick the same quest again. `quest` refers to the tree, not to the queue, and so
    // outlives the removal.
    std::erase(_completionQueue, quest.QuestId);
    // Handles only one quest, since `FinishQuest` itself goes on to the next queued one.
    if (quest.IsEmpty()) {
        Log::Info("Dialog - {}", quest.QuestId);
        ShowDialog(quest);
        FinishQuest(quest.QuestId);
    } else if (TutorialManager::IsTutorialActive()) {
        FinishQuest(quest.QuestId);
    } else {
        Log::Info("QuestReward - {}", quest.QuestId);
        QuestWindows::ShowReward(quest.QuestId);
    }
}

void PrimaryDataManagementSubService::FinishQuest(int questId) {
    QuestStateData* quest = _tree.Find(questId);
    // The quest must be marked ready before it can be paid, so a second call for the same quest
    // ends here.
    if (!_isWorking || !quest || !quest->IsReadyToFinish() || !quest->IsAtHome()) return;
    // The quest counts as finished before its reward is paid: the reward's own events may lead back to `FinishQuest`,
    // which must not pay it twice.
    quest->SetStateType(QuestStateType::Finished);
    StockManager::Transaction().Add({.Materials = quest->Data->Reward,
                                     .IsUnlimited = true,
                                     .IsNeedToRefresh = TutorialManager::IsTutorialActive(),
                                     .TransactionContext = {{.EventType = EventType::FinishQuest, .Target = questId}}});
    EventListener::OnDataUpdate(QuestEventData(EventType::FinishQuest, questId, {}));
    // Relies on the quest being marked as finished above, which lets its followers start.
    const std::vector<QuestStateData*> dialogs = Update();
    // `Update` returns a whole chain of dialogs at once. If mission quest 10 is followed by
    // dialogs 11 and 12, finishing 10 queues both, so finishing 11 has nothing to add.
    if (!quest->IsEmpty())
        for (QuestStateData* dialog : dialogs) SetQuestAsReadyToFinish(*dialog);
    AddWindowByFirstCompletionQueue();
}

void PrimaryDataManagementSubService::CheckTreeForAutoCompletePresence() {
    for (QuestStateData& quest : _tree.All())
        if (quest.IsCurrent() && quest.IsAllMissionsDone() && quest.IsForCurrentWorld()) quest.UpdateState();
}

QuestStateData* PrimaryDataManagementSubService::GetCompletionQueueFirstQuest() const {
    // Quests of other towns are passed over but keep their place: with 7 elsewhere and 9 here, the
    // answer is 9.
    for (const int id : _completionQueue)
        if (QuestStateData* quest = _tree.Find(id); quest && quest->IsAtHome()) return quest;
    return nullptr;
}

void PrimaryDataManagementSubService::ShowDialog(const QuestStateData& quest) {
    // Noted before the window is asked for, so that the callback finds the id even if it comes at
    // once.
    _unheardDialogs.insert(quest.QuestId);
    // The callback keeps a copy of the id and not the quest, whose record may be replaced by a
    // load.
    QuestWindows::ShowDialog(*quest.Data, [this, id = quest.QuestId] { _unheardDialogs.erase(id); });
}

void PrimaryDataManagementSubService::DropCompletionQueue() {
    // The quests keep their states and `_unheardDialogs` stays, so `RestoreCompletionQueue` can
    // bring both back.
    _completionQueue.clear();
    QuestWindows::DropAll();
}

void PrimaryDataManagementSubService::RestoreCompletionQueue() {
    for (QuestStateData& quest : _tree.All()) {
        if (!quest.IsAtHome()) continue;
        // The state is set already; the call is made to put the quest back into the queue.
        if (quest.IsReadyToFinish()) SetQuestAsReadyToFinish(quest);
        // Plays the dialog again without `FinishQuest`, as its quest was finished when the dialog
        // was first asked for.
        if (_unheardDialogs.contains(quest.QuestId)) ShowDialog(quest);
    }
}
