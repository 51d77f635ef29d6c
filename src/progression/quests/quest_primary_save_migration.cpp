/*
 * Splits an old record of all quests into one record for each quest of the design data and a list
 * of their ids. `Migrate` reads the old states, drops those that contradict themselves and lays
 * the rest over the design data's tree. The constructor of `OldQuestTree` mends the branches, and
 * the mended nodes are then written out through `QuestStateData`. Saved quests that the design
 * data lacks get no record, while quests that the save lacks get one with the state the mending
 * gives them.
 */
#include "progression/quests/quest_primary_save_migration.h"

#include <algorithm>

#include "engine/core/log.h"
#include "progression/quests/quest_collection_save_service.h"
#include "save/savable.h"
#include "save/save_system.h"

namespace {

struct OldMissionStateData {
    int Id = 0, CurrentAmount = 0;
    bool IsDone = false;
    static void Describe(Fields<OldMissionStateData>& f) {
        f("Id", &OldMissionStateData::Id);
        f("CurrentAmount", &OldMissionStateData::CurrentAmount);
        f("IsDone", &OldMissionStateData::IsDone);
    }
};
struct OldQuestStateData {
    int Id = 0;
    QuestStateType StateType = QuestStateType::Unavailable;
    std::vector<OldMissionStateData> Missions;

    /// Whether the quest is finished although some missions are not done. Such a quest counts as never begun.
    bool IsFinishedTooSoon() const {
        // `all_of` holds for an empty list, so a finished quest without recorded missions is not
        // too soon and stays finished.
        return StateType == QuestStateType::Finished && !std::ranges::all_of(Missions, &OldMissionStateData::IsDone);
    }
    // The quoted names are the keys in the old save and must stay as they are, even if the members
    // are renamed.
    static void Describe(Fields<OldQuestStateData>& f) {
        f("QuestId", &OldQuestStateData::Id);
        f("StateType", &OldQuestStateData::StateType);
        f("Missions", &OldQuestStateData::Missions, IgnoreNull);
    }
};
struct OldQuestSaveData {
    std::vector<OldQuestStateData> Primary;
    static void Describe(Fields<OldQuestSaveData>& f) {
        f("Primary", &OldQuestSaveData::Primary, RowsOrObject | RowsWithId);
    }
};

/// The design data's tree of quests, with a copy of their states from an older release's save, which are mended here.
class OldQuestTree {
public:
    // A quest that the save does not know keeps the default `Old`, which is unavailable and has no
    // missions.
    struct Node {
        const QuestDataItem* Data;
        OldQuestStateData Old{};
        Node* Parent = nullptr;
        bool IsLeaf = true;
    };

    OldQuestTree(const std::vector<OldQuestStateData>& saved, const QuestDataModel& design) {
        // `Nodes` is a list because `_byId` and `Parent` hold the addresses of its nodes, which
        // must stay valid while it grows.
        for (const QuestDataItem& item : design.QuestDataItemsExceptStarting())
            _byId.try_emplace(item.Id, &Nodes.emplace_back(Node{&item}));
        // Linking waits until all nodes exist, since a parent may come after its child in the
        // design data.
        for (Node& node : Nodes) {
            LinkToParent(node, Find(node.Data->ParentId));
            if (node.Parent) node.Parent->IsLeaf = false;
        }
        // All saved states are copied before any is mended, because a walk up the tree reads and
        // overwrites the states above its start.
        for (const OldQuestStateData& old : saved)
            if (Node* node = Find(old.Id)) node->Old = old;

        // Saved quests go first: a walk from a finished quest finishes those above it, whereas a
        // walk from an unavailable one can stop just below a finished parent. The second pass,
        // from the leaves, then reaches the branches of which the save knows nothing.
        for (const OldQuestStateData& old : saved)
            if (Node* node = Find(old.Id)) MarkQuestItem(*node);
        for (Node& node : Nodes)
            if (node.IsLeaf) MarkQuestItem(node);
    }

    std::list<Node> Nodes;

private:
    Node* Find(int id) const { return _byId.contains(id) ? _byId.at(id) : nullptr; }

    /// Mends the states of all quests from one up to the root of the tree: all above a begun quest is finished, nothing
    /// below it is, and the first quest below a finished one is current.
    static void MarkQuestItem(Node& start) {
        using enum QuestStateType;
        // `target` is the state for the quests met next. It begins as `Unavailable` unless the
        // start is finished, and turns to `Finished` above a quest that has begun. A finished
        // start below a current parent is therefore set back to unavailable.
        QuestStateType target = start.Old.StateType == Finished ? Finished : Unavailable;
        std::vector<Node*> passed;
        const auto resetPassed = [&] {
            for (Node* below : passed) below->Old.StateType = Unavailable;
        };
        for (Node* node = &start; node; node = node->Parent) {
            QuestStateType& state = node->Old.StateType;
            if (state == Current || state == ReadyToFinish) {
                resetPassed();
                target = Finished;
                continue;
            }
            state = target;
            // Take a finished root with two unavailable quests in a row below it. From the lowest,
            // the walk passes that quest, finds the finished root above the middle one, makes the
            // middle one current and stops.
            if (target == Unavailable && node->Parent && node->Parent->Old.StateType == Finished) {
                state = Current;
                return resetPassed();
            }
            passed.push_back(node);
        }
    }

    std::unordered_map<int, Node*> _byId;
};

std::string ConvertedRecord(const OldQuestTree::Node& node) {
    // `Data` stays null in this temporary quest, so nothing that reads it, such as `IsEmpty`, may
    // be called here.
    QuestStateData quest(node.Old.StateType);
    quest.QuestId = node.Data->Id;
    // An unfinished mission loses its amount: one saved with 3 and not done begins again at 0.
    for (const OldMissionStateData& old : node.Old.Missions)
        quest.Missions.emplace_back(old.Id, old.IsDone ? old.CurrentAmount : 0, old.IsDone);
    // Without recorded missions they are made from the design data, with full amounts if the quest
    // is ready or finished, else with 0.
    if (quest.Missions.empty()) {
        const bool isDone = quest.IsReadyToFinish() || quest.IsFinished();
        for (const MissionData& mission : node.Data->Missions)
            quest.Missions.emplace_back(mission.Id, isDone ? mission.Amount : 0, isDone);
    }
    return quest.ToText();
}

void LogOldQuests(const OldQuestTree& tree, const char* title, QuestStateType state) {
    Log::Info("{}", title);
    for (const OldQuestTree::Node& node : tree.Nodes)
        if (node.Old.StateType == state) Log::Info("{}", node.Data->Id);
}

void StoreConverted(const std::string& key, const std::string& text) {
    SaveSystem::WriteText(key, text);
    SaveSystem::AddChanged(key);
}

}  // namespace

// The record read here is thrown away; the call matters for what reading does to a record that is
// broken.
void QuestPrimarySaveMigration::CheckRecord(const std::string& oldKey) {
    OldQuestSaveData record;
    StoredRecords::Read(oldKey, record);
}

void QuestPrimarySaveMigration::Migrate(const std::string& oldKey, const QuestDataModel& design) {
    OldQuestSaveData old;
    if (!SaveSystem::Has(oldKey) || !SaveSystem::LoadObject(oldKey, old) || old.Primary.empty()) return;
    // Must come before the tree is built. Otherwise such a quest would enter it as finished, and
    // the walk from there would finish all quests above it.
    std::erase_if(old.Primary, [](const OldQuestStateData& quest) { return quest.IsFinishedTooSoon(); });

    const OldQuestTree tree(old.Primary, design);
    LogOldQuests(tree, "Current:", QuestStateType::Current);
    LogOldQuests(tree, "Finished:", QuestStateType::Finished);
    std::vector<int> keys;
    for (const OldQuestTree::Node& node : tree.Nodes) {
        keys.push_back(node.Data->Id);
        StoreConverted(QuestCollectionSaveService::RecordKey(std::to_string(keys.back())), ConvertedRecord(node));
    }
    StoreConverted(QuestCollectionSaveService::CollectionKey, ToJson(keys));
}
