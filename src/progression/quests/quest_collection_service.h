#pragma once
#include <string>
#include <vector>

#include "progression/quests/quest_state_data.h"

class QuestTree;

/// Answers questions about the player's quests. Lists are in the order of the quest tree.
class QuestCollectionService {
public:
    using Quests = std::vector<QuestStateData*>;

    explicit QuestCollectionService(const QuestTree& tree) : _tree(tree) {}

    /// The quest with this id; null when there is none.
    QuestStateData* GetById(int questId) const;
    bool IsEmpty() const;

    // ---- of this world
    Quests GetCurrentQuests() const;
    bool IsHaveQuestReadyToFinish() const;

    // ---- of all worlds
    Quests Get(QuestStateType state) const;
    /// The quests in this state that have no missions, and only play a dialog.
    Quests GetByMessage(QuestStateType state) const;

    // ---- of a content update
    Quests Get(const std::string& updateId) const;
    Quests Get(QuestStateType state, const std::string& updateId) const;
    int GetCompletedByUpdateCount(const std::string& updateId) const;
    int GetTotalByUpdateCount(const std::string& updateId) const;
    /// Whether the player has come as far as this content update: the quest before one of its quests is finished.
    bool IsUpdateReached(const std::string& updateId) const;
    /// The next quest on the player's way to the content update's first quest: the one right after a current quest.
    /// Null when no quest on that way is current.
    QuestStateData* GetNearestAvailableUpdateQuest(const std::string& updateId) const;

private:
    template <class Test>
    Quests Where(Test holds) const;

    const QuestTree& _tree;
};
