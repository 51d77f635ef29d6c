#pragma once
#include <memory>
#include <ranges>
#include <unordered_map>
#include <vector>

#include "progression/quests/quest_state_data.h"

/// The records of all quests by their ids. They stay in the order in which they were added, which is the order in
/// which they get their turn.
class QuestTree {
public:
    /// `for (QuestStateData& quest : tree.All())`
    auto All() const {
        return _quests | std::views::transform([](const auto& quest) -> QuestStateData& { return *quest; });
    }
    /// Null when there is no such quest.
    QuestStateData* Find(int questId) const;
    bool IsEmpty() const { return _quests.empty(); }

    /// The tree must not have the record's id yet.
    QuestStateData& Add(std::unique_ptr<QuestStateData> quest);
    void Clear();
    /// Sets everyone's `Parent` and `Childs` from the design.
    void Link();

private:
    std::vector<std::unique_ptr<QuestStateData>> _quests;
    std::unordered_map<int, QuestStateData*> _byId;
};
