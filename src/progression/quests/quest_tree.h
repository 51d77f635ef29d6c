#pragma once
#include <memory>
#include <ranges>
#include <unordered_map>
#include <vector>

#include "progression/quests/quest_state_data.h"

/// Links a quest's record to its parent's. A circle of quests, which a mistake in a download could make, would hang
/// whatever looks up the tree, so the last quest of a circle gets no parent.
template <class T>
void LinkToParent(T& quest, T* parent) {
    const T* above = parent;
    while (above && above != &quest) above = above->Parent;
    quest.Parent = above ? nullptr : parent;
}

/// The records of all quests, in the order in which they were added: this is the order in which quests get their turn.
class QuestTree {
public:
    /// All quests, as in `for (QuestStateData& quest : tree.All())`.
    auto All() const {
        return _quests | std::views::transform([](const auto& quest) -> QuestStateData& { return *quest; });
    }
    /// The quest with this id; null when there is none.
    QuestStateData* Find(int questId) const;
    bool IsEmpty() const { return _quests.empty(); }

    /// Adds a quest's record. The tree must not have its id yet.
    QuestStateData& Add(std::unique_ptr<QuestStateData> quest);
    void Clear();
    /// Sets the `Parent` and `Childs` of all quests from the design data.
    void Link();

private:
    std::vector<std::unique_ptr<QuestStateData>> _quests;
    std::unordered_map<int, QuestStateData*> _byId;
};
