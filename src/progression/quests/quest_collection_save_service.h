#pragma once
#include <list>
#include <optional>
#include <string_view>

#include "progression/quests/quest_tree.h"
#include "save/save_collection.h"

/// The id of the quest whose record has this key. No value for a key that is no whole number.
std::optional<int> QuestIdOfKey(std::string_view key);

/// Owns the quests' records: reads them from the save, and brings them in line with the design data.
class QuestCollectionSaveService {
public:
    static constexpr const char* CollectionKey = "QuestManager_User_Quest";
    static std::string RecordKey(const std::string& key) { return std::string(CollectionKey) + "_" + key; }
    static void CheckRecords();

    const QuestTree& Tree() const { return _tree; }
    void LoadData(const QuestDataModel& design);
    QuestStateData& AddUnsaved(QuestDataItem item);

private:
    void ReadRecords(const QuestDataModel& design, SaveCollection& keys);
    void InitializeCollection(const QuestDataModel& design, SaveCollection& keys);
    QuestStateData& AddOutsideSave(const QuestDataItem& item, QuestStateType state);

    std::list<QuestDataItem> _unsavedItems;
    QuestTree _tree;
};
