#pragma once
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"
#include "progression/quests/quest_collection_service.h"

struct MergedData;

/// Keeps the tree of quests and how far the player has come in each.
// TODO: quests: the tree, its missions and their progress.
class QuestManager final : public Representative<QuestManager>, public IManager {
public:
    static QuestCollectionService& Collection() { return Instance()->_collection; }
    /// Quests of the current world take credit for what the player has reached already. There are none yet.
    static void AutoCompleteCurrentQuests() {}
    static bool IsFinished(int /*questId*/) { return false; }
    /// The server has counted on for the player.
    static void QuestChanged(const MergedData&) {}

    Routine Load(GameState) override {
        Initialize(this);
        co_return;
    }

private:
    QuestCollectionService _collection;
};
