/*
 * Owns the quests in a list that keeps their order, with an index by id beside it; `Link` runs
 * once all are added.
 */
#include "progression/quests/quest_tree.h"

#include <cassert>

QuestStateData* QuestTree::Find(int questId) const {
    const auto found = _byId.find(questId);
    return found == _byId.end() ? nullptr : found->second;
}

QuestStateData& QuestTree::Add(std::unique_ptr<QuestStateData> quest) {
    assert(!Find(quest->QuestId));
    _byId[quest->QuestId] = quest.get();
    return *_quests.emplace_back(std::move(quest));
}

void QuestTree::Clear() {
    _byId.clear();
    _quests.clear();
}

void QuestTree::Link() {
    for (QuestStateData& quest : All()) {
        quest.Childs.clear();
        quest.Parent = nullptr;
    }
    // Starts after all old links are gone, because `LinkToParent` follows them upwards when it
    // looks for circles.
    for (QuestStateData& quest : All()) {
        LinkToParent(quest, Find(quest.Data->ParentId));
        if (quest.Parent) quest.Parent->Childs.push_back(&quest);
    }
}
