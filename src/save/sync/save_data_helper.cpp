#include "save/sync/save_data_helper.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <set>

#include "engine/core/log.h"
#include "engine/store/store.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/lookups/design_data.h"
#include "gamedata/first_start/first_start_models.h"
#include "gamedata/world_name.h"
#include "save/savable.h"
#include "save/save_system.h"
#include "save/unreadable_records.h"

namespace {

void Save(IManager& manager) {
    if (auto* savable = dynamic_cast<ISavableV2*>(&manager)) savable->SaveData();
}

/// A record without fields, to find out whether a text can be read at all.
struct AnyRecord {
    static void Describe(Fields<AnyRecord>&) {}
};

/// Throws when a record is nested so deeply that the server could not read the request, which adds three levels. The
/// player would lose all the other records too.
void CheckDepth(const std::string& text) {
    AnyRecord skipped;
    FromJson(R"({"":{"":{"":)" + text + "}}}", skipped);
}

/// Adds a stored record, unless the server must not see it. Checks that it is JSON, as no manager may have read it.
void AddStored(const std::string& key, SaveTexts& records) {
    if (UnreadableRecords::IsWanted(key)) return;
    SaveSystem::LoadWith(key, [&](const std::string& text) {
        if (!Json::accept(text)) throw JsonError("it is no JSON");
        CheckDepth(text);
        records[key] = {text};
    });
}

bool IsOfSave(const std::string& key) {
    return (SaveKeys::IsUser(key) || SaveKeys::IsOfAnyWorld(key)) && !SaveSystem::IsOfDevice(key) &&
           !UnreadableRecords::IsOwnKey(key);
}

/// Deletes a collection's list together with its items: items without a list would be put on a new one, as if the list
/// were damaged.
void DeleteCollection(const std::string& list) {
    for (const std::string& item : SaveSystem::ReadKeys(list)) Store::Get().Delete(list + "_" + item);
    Store::Get().Delete(list);
}

enum class Existing { Keep, Replace };

/// The records with which a world begins, as JSON: the map editor's draft if there is one, else those of the design
/// data.
std::string ReadStartSave(WorldName world) {
    if (StartSaveDrafts::Exists())
        if (std::string draft = StartSaveDrafts::Get().Read(world); !draft.empty()) return draft;
    const auto* model = PointerHelper::LoadModel<OfflineDataModel>();
    if (!model) return {};
    const auto& worlds = model->GetItem()->SaveData;
    const auto start = std::ranges::find(worlds, NameOf(world), &FirstStartWorldData::WorldName);
    return start == worlds.end() ? std::string() : start->WorlStartData;
}

/// Stores the records with which a world begins, and notes them for the next sync, as they are new to the server.
void WriteStartSave(WorldName world, Existing existing) {
    for (const auto& [key, record] : SaveDataHelper::ReadRecords(ReadStartSave(world))) {
        if (existing == Existing::Keep && SaveSystem::Has(key)) continue;
        SaveSystem::WriteText(key, record.Text);
        SaveSystem::AddChanged(key);
    }
}

}  // namespace

void SaveDataHelper::SaveAll(Managers& managers) {
    SaveSystem::WriteQueued();
    for (const auto& [type, manager] : managers) Save(*manager);
    Store::Get().Flush();
}

void SaveDataHelper::SaveManager(Managers& managers, const ManagerType& type) {
    if (const auto* manager = managers.Find(&type)) Save(**manager);
}

SaveTexts SaveDataHelper::GetSaveDataFromPlayerPrefs() {
    SaveSystem::WriteQueued();
    const auto lists = SaveSystem::GetSaveCollections();
    const auto listed = SaveSystem::GetSaveCollectionsKeys();
    const std::set<std::string> known(listed.begin(), listed.end());
    // Leaves out an item of a collection, such as a building's record, that is not on the collection's list: it belongs
    // to nobody.
    const auto isLost = [&](const std::string& key) {
        const auto isItem = [&](const std::string& list) { return key.starts_with(list + "_"); };
        return std::ranges::any_of(lists, isItem) && !known.contains(key);
    };
    SaveTexts records;
    for (const std::string& key : Store::Get().Keys())
        if (IsOfSave(key) && !isLost(key)) AddStored(key, records);
    return records;
}

SaveTexts SaveDataHelper::GetUserSaveDataFromPlayerPrefs(const ManagerType& type) {
    const std::string key = SaveKeys::User(type.Name);
    SaveTexts records;
    if (SaveSystem::Has(key)) AddStored(key, records);
    return records;
}

SaveTexts SaveDataHelper::ReadRecords(std::string_view json) {
    if (json.empty()) return {};
    const Json tree = ParseJson(json);
    if (tree.is_string()) return ReadRecords(tree.get_ref<const std::string&>());
    if (tree.is_null() || (tree.is_array() && tree.empty())) return {};
    if (!tree.is_object()) throw JsonError("these are no records");
    SaveTexts records;
    for (const auto& [key, record] : tree.items()) {
        if (record.is_null()) {
            Log::Error("dic[key] is null RewriteSaveFields: {}", key);
            continue;
        }
        std::string text = record.is_string() ? record.get<std::string>() : record.dump();
        if (!Json::accept(text)) throw JsonError(key + " is damaged");
        records[key] = {std::move(text)};
    }
    return records;
}

void SaveDataHelper::TrySetTutorialData() {
    if (PlayState::IsMainTutorialComplete()) return;
    Store& store = Store::Get();
    for (const char* key : {"QuestManager_User", "StockManager_User", "TransactionVerificationManager_User",
                            "StockManager_Brannock", "UnitsManager_Brannock"})
        store.Delete(key);
    DeleteCollection("QuestManager_User_Quest");
    DeleteCollection("UnitsManager_Brannock_WorldUnit");
    WriteStartSave(WorldName::Brannock, Existing::Replace);
}

void SaveDataHelper::SetWorldSaveData(WorldName world) {
    const std::string units = SaveKeys::World("UnitsManager", world) + "_WorldUnit";
    if (StartSaveDrafts::Exists()) {
        DeleteCollection(units);
        return WriteStartSave(world, Existing::Replace);
    }
    if (!SaveSystem::Has(units) && !UnreadableRecords::IsWanted(units) && SaveSystem::ReadKeys(units).empty())
        WriteStartSave(world, Existing::Keep);
}

OrderedMap<std::string, int> SaveDataHelper::ManagerTypesToRequestDicUser(std::span<const ManagerType* const> types) {
    OrderedMap<std::string, int> keys;
    for (const ManagerType* type : types) keys[SaveKeys::User(type->Name)] = 1;
    return keys;
}
OrderedMap<std::string, int> SaveDataHelper::ManagerTypesToRequestDicWorld(std::span<const ManagerType* const> types,
                                                                           WorldName world) {
    OrderedMap<std::string, int> keys;
    for (const ManagerType* type : types) keys[SaveKeys::World(type->Name, world)] = 1;
    return keys;
}
