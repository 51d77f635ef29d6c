#pragma once
#include <list>
#include <vector>

#include "gamedata/progression/quest_data_model.h"

/// How far the player has come in a mission, and in a quest.
struct MissionStateData {
    MissionData Data;
    bool IsDone = false;
};
struct QuestStateData {
    std::vector<MissionStateData> Missions;
    int QuestId = 0;
    bool IsUnavailable = false;  // it has not been reached yet
};

/// Answers questions about the player's quests.
// TODO: quests: answer from the saved tree. Until then there are only those that a drive has added.
class QuestCollectionService {
public:
    /// Those that the player can work on in this world.
    std::vector<const QuestStateData*> GetCurrentQuests() const {
        std::vector<const QuestStateData*> current;
        for (const QuestStateData& quest : _quests)
            if (!quest.IsUnavailable) current.push_back(&quest);
        return current;
    }
    /// Whether a quest of that content update has a finished parent.
    bool IsUpdateReached(const std::string& /*updateId*/) const { return false; }
    /// Null when there is no such quest.
    const QuestStateData* GetById(int questId) const {
        for (const QuestStateData& quest : _quests)
            if (quest.QuestId == questId) return &quest;
        return nullptr;
    }
    /// In place of one with the same id, unless that is 0.
    void Add(QuestStateData quest) {
        _quests.remove_if([&](const QuestStateData& old) { return old.QuestId != 0 && old.QuestId == quest.QuestId; });
        _quests.push_back(std::move(quest));
    }
    void Clear() { _quests.clear(); }

private:
    std::list<QuestStateData> _quests;
};
