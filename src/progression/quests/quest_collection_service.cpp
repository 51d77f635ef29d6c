/*
 * Answers questions about the quests by going through the whole tree anew for each one; nothing is
 * cached, so answers follow each change of state. Most questions are a condition handed to
 * `Where`, and the counts and yes-or-no answers build on the resulting lists. The lists hold
 * pointers to the tree's own quests, not copies.
 */
#include "progression/quests/quest_collection_service.h"

#include <algorithm>

#include "progression/quests/quest_tree.h"

template <class Test>
QuestCollectionService::Quests QuestCollectionService::Where(Test holds) const {
    Quests found;
    // Keeps the tree's order, on which `GetNearestAvailableUpdateQuest` relies when it takes the
    // first match.
    for (QuestStateData& quest : _tree.All())
        if (holds(quest)) found.push_back(&quest);
    return found;
}

QuestStateData* QuestCollectionService::GetById(int questId) const {
    return _tree.Find(questId);
}

bool QuestCollectionService::IsEmpty() const {
    return _tree.IsEmpty();
}

QuestCollectionService::Quests QuestCollectionService::GetCurrentQuests() const {
    return Where([](const QuestStateData& quest) { return quest.IsCurrent() && quest.IsOfCurrentWorld(); });
}

bool QuestCollectionService::IsHaveQuestReadyToFinish() const {
    // Quests that are ready in another world do not count.
    return std::ranges::any_of(Get(QuestStateType::ReadyToFinish),
                               [](const QuestStateData* quest) { return quest->IsOfCurrentWorld(); });
}

QuestCollectionService::Quests QuestCollectionService::Get(QuestStateType state) const {
    return Where([&](const QuestStateData& quest) { return quest.StateType() == state; });
}

QuestCollectionService::Quests QuestCollectionService::GetByMessage(QuestStateType state) const {
    return Where([&](const QuestStateData& quest) { return quest.StateType() == state && quest.IsEmpty(); });
}

QuestCollectionService::Quests QuestCollectionService::Get(const std::string& updateId) const {
    return Where([&](const QuestStateData& quest) { return quest.Data->UpdateId == updateId; });
}

QuestCollectionService::Quests QuestCollectionService::Get(QuestStateType state, const std::string& updateId) const {
    return Where(
        [&](const QuestStateData& quest) { return quest.StateType() == state && quest.Data->UpdateId == updateId; });
}

int QuestCollectionService::GetCompletedByUpdateCount(const std::string& updateId) const {
    return int(Get(QuestStateType::Finished, updateId).size());
}

int QuestCollectionService::GetTotalByUpdateCount(const std::string& updateId) const {
    return int(Get(updateId).size());
}

bool QuestCollectionService::IsUpdateReached(const std::string& updateId) const {
    // One quest whose parent is finished is enough, and that parent may belong to the same update.
    return std::ranges::any_of(
        Get(updateId), [](const QuestStateData* quest) { return quest->Parent && quest->Parent->IsFinished(); });
}

QuestStateData* QuestCollectionService::GetNearestAvailableUpdateQuest(const std::string& updateId) const {
    const Quests quests = Get(updateId);
    // Finds where the update joins the rest of the tree: its first quest whose parent belongs to
    // another update.
    const auto first = std::ranges::find_if(quests, [&](const QuestStateData* quest) {
        return quest->Parent && quest->Parent->Data->UpdateId != updateId;
    });
    if (first == quests.end()) return nullptr;
    // Climbs from there until the parent is current, and returns the quest just below that parent.
    // In the chain 1, 2, 3, 4, where 4 begins the update and 1 is current, it passes 4 and 3 and
    // returns 2. Without a current quest above, the result is null.
    for (QuestStateData* quest = *first; quest->Parent; quest = quest->Parent)
        if (quest->Parent->IsCurrent()) return quest;
    return nullptr;
}
