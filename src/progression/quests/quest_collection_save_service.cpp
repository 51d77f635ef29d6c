/*
 * Builds the tree of quests out of the save and the design data. `LoadData` opens the list of
 * keys, reads the record of each quest that the design still has, and creates the quests that have
 * no usable record. The starting quest and developers' quests are added outside the save. Linking
 * comes last, when all quests are in the tree.
 */
#include "progression/quests/quest_collection_save_service.h"

#include <charconv>

#include "engine/core/log.h"
#include "save/save_system.h"
#include "save/unreadable_records.h"

namespace {

using Records = QuestCollectionSaveService;

/// Reads a quest's record from the save. Null without one, or when it is damaged: the save system then sets it aside.
std::unique_ptr<QuestStateData> ReadQuestRecord(const std::string& key) {
    const std::string fullKey = Records::RecordKey(key);
    if (!SaveSystem::Has(fullKey)) return nullptr;
    auto quest = std::make_unique<QuestStateData>();
    const bool isRead = SaveSystem::LoadWith(fullKey, [&](const std::string& text) { quest->Read(text); });
    return isRead ? std::move(quest) : nullptr;
}

/// Opens the saved list of quests. A new player's list is written in one go, not once for each quest.
SaveCollection OpenQuestKeys(const QuestDataModel& design) {
    SaveCollection stored(Records::CollectionKey);
    if (!stored.CollectionKeys().empty()) return stored;
    std::vector<std::string> keys;
    for (const QuestDataItem& item : design.QuestDataItemsExceptStarting()) keys.push_back(std::to_string(item.Id));
    SaveSystem::WriteText(Records::CollectionKey, ToJson(keys));
    // Opened again, so that the collection returned holds the keys just written.
    return SaveCollection(Records::CollectionKey);
}

}  // namespace

// The whole key must be used up: "12" gives 12, while "12a", an empty key and a number too large
// for an `int` give no value.
std::optional<int> QuestIdOfKey(std::string_view key) {
    int id = 0;
    const auto [end, error] = std::from_chars(key.data(), key.data() + key.size(), id);
    return error == std::errc() && end == key.data() + key.size() ? std::optional(id) : std::nullopt;
}

void QuestCollectionSaveService::CheckRecords() {
    // Tries again the records noted as unreadable. The quest that is read is thrown away, since
    // the tree is filled elsewhere.
    for (const std::string& key : SaveSystem::ReadKeys(CollectionKey))
        if (UnreadableRecords::HasItem(RecordKey(key))) ReadQuestRecord(key);
}

void QuestCollectionSaveService::LoadData(const QuestDataModel& design) {
    // The quests go before `_unsavedItems`, because those added by `AddUnsaved` point to their
    // data in that list.
    _tree.Clear();
    _unsavedItems.clear();
    // Taken before `OpenQuestKeys`, which may write a new list. The comparison below marks the
    // list as changed only when its text differs.
    const std::string keysBefore = SaveSystem::ReadText(CollectionKey);
    SaveCollection keys = OpenQuestKeys(design);
    ReadRecords(design, keys);
    InitializeCollection(design, keys);
    keys.SaveKeys();
    if (keys.GetSavedKeys() != keysBefore) SaveSystem::AddChanged(CollectionKey);

    // Must follow `InitializeCollection`, since the state depends on whether the design has other
    // quests. With others, the starting quest counts as finished, so that those below it can
    // begin; alone, it is current.
    AddOutsideSave(design.StartingQuestDataItem(),
                   _tree.IsEmpty() ? QuestStateType::Current : QuestStateType::Finished);
    _tree.Link();
}

void QuestCollectionSaveService::ReadRecords(const QuestDataModel& design, SaveCollection& keys) {
    // Loops over a copy, because `RemoveKey` changes the list.
    for (const std::string& key : std::vector(keys.CollectionKeys())) {
        const std::optional<int> id = QuestIdOfKey(key);
        if (!id) {
            Log::Error("The key {} of {} is no number, and is dropped", key, CollectionKey);
            keys.RemoveKey(key);
            continue;
        }
        const QuestDataItem* item = design.GetItem(*id);
        // Passes over quests that the design no longer has, but leaves their keys in the list. The
        // last test covers two keys with one id, such as "1" and "01": the first record that was
        // read wins.
        if (!item || item->ParentId == QuestDataModel::Root || _tree.Find(*id)) continue;
        std::unique_ptr<QuestStateData> quest = ReadQuestRecord(key);
        // A quest left out here gets a fresh record in `InitializeCollection`.
        if (!quest || (quest->IsFinished() && !quest->IsAllMissionsDone())) continue;
        quest->QuestId = *id;
        _tree.Add(std::move(quest));
    }
}

void QuestCollectionSaveService::InitializeCollection(const QuestDataModel& design, SaveCollection& keys) {
    for (const QuestDataItem& item : design.QuestDataItemsExceptStarting()) {
        QuestStateData* quest = _tree.Find(item.Id);
        if (!quest) {
            auto fresh = std::make_unique<QuestStateData>();
            fresh->QuestId = item.Id;
            quest = &_tree.Add(std::move(fresh));
        }
        // Comes before the check below, which has to judge the missions as the design data now
        // gives them.
        quest->SetMissionData(item);
        keys.RegisterObject(*quest);
        // Makes a finished quest with a mission left to do unavailable again: the design data has changed its missions
        // since.
        if (quest->IsFinished() && !quest->IsAllMissionsDone()) quest->SetStateType(QuestStateType::Unavailable);
    }
}

QuestStateData& QuestCollectionSaveService::AddOutsideSave(const QuestDataItem& item, QuestStateType state) {
    auto quest = std::make_unique<QuestStateData>(state);
    quest->IsSavable = false;
    // Points to the item without copying it, so the item must live as long as the quest.
    quest->Data = &item;
    quest->QuestId = item.Id;
    return _tree.Add(std::move(quest));
}

QuestStateData& QuestCollectionSaveService::AddUnsaved(QuestDataItem item) {
    if (_tree.Find(item.Id)) throw std::invalid_argument(fmt::format("there is a quest {} already", item.Id));
    // A `std::list` does not move its items when it grows, so the pointers of quests added earlier
    // stay valid.
    QuestStateData& quest = AddOutsideSave(_unsavedItems.emplace_back(std::move(item)), QuestStateType::Unavailable);
    // Links the tree again, so that the new quest takes its place in it.
    _tree.Link();
    return quest;
}
