#include "save/save_system.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/core/log.h"
#include "engine/store/store.h"
#include "foundation/lifecycle/world_news.h"
#include "save/savable.h"
#include "save/unreadable_records.h"
#include "save/xor_encoder.h"

namespace {
/// The managers that keep many records of a kind, and what they call these records.
constexpr std::pair<const char*, const char*> ManagersWithCollections[] = {{"UnitsManager", "WorldUnit"},
                                                                           {"QuestManager", "Quest"}};
constexpr const char* LastVisitedWorld = "lastVisitedWorld";

/// True when a record's text has shrunk to `null`, `[]` or `{}`, which readers take for a record in which nothing is
/// set. Only records that leave out all that is not set are written like that.
bool HasLostItsContent(std::string_view text, Slot fresh) {
    const std::size_t first = text.find_first_not_of("{}[] \t\r\n");
    if (first != text.npos && !text.substr(first).starts_with("null")) return false;
    JsonWriter unset;
    fresh.type->Write(unset, fresh.target, 0);
    return unset.Take() != ParseJson(text).dump();
}

/// The keys of a collection's stored items, in the order in which they were first stored.
std::vector<std::string> StoredItems(const std::string& list) {
    std::vector<std::string> items;
    const std::string prefix = list + "_";
    for (const std::string& key : Store::Get().Keys(Store::Order::Insertion))
        if (key.starts_with(prefix)) items.push_back(key.substr(prefix.size()));
    return items;
}
}  // namespace

// ---- keys

std::string SaveKeys::User(std::string_view owner) {
    return std::string(owner) + "_User";
}
std::string SaveKeys::World(std::string_view owner) {
    return World(owner, SaveSystem::CurrentWorld());
}
std::string SaveKeys::World(std::string_view owner, WorldName world) {
    return std::string(owner).append("_").append(NameOf(world));
}
std::vector<std::string> SaveKeys::InAllWorlds(const std::string& key) {
    const std::size_t scope = key.rfind('_');
    if (!FromName<WorldName>(key.substr(scope + 1))) return {key};
    std::vector<std::string> keys;
    for (const auto& [name, world] : NamesOf<WorldName>()) keys.push_back(World(key.substr(0, scope), world));
    return keys;
}
bool SaveKeys::IsOfAnyWorld(std::string_view key) {
    return std::ranges::any_of(NamesOf<WorldName>(), [&](const auto& name) { return IsOfWorld(key, name.second); });
}

WorldName SaveSystem::CurrentWorld() {
    auto& world = Get()._currentWorld;
    if (!world) {
        world = WorldName(Store::Get().GetInt(LastVisitedWorld, int(WorldName::Brannock)));
        if (NameOf(*world).empty() || world == WorldName::Undefined) world = WorldName::Brannock;
    }
    return *world;
}

void SaveSystem::SetCurrentWorld(WorldName world) {
    WriteQueued();  // or the old world's records would be stored as the new one's
    Get()._currentWorld = world;
}

// ---- records

void StoredRecords::WriteQueued() {
    SaveSystem::WriteQueued();
}
void StoredRecords::Read(const std::string& key, Slot into, void (*renew)(void*)) {
    if (SaveSystem::Has(key)) SaveSystem::Load(key, into, renew);
}
void StoredRecords::Write(const SaveObject& record) {
    SaveSystem::SaveObject(record);
}
SaveTexts StoredRecords::TextsOf(const SaveObject& record) {
    return SaveSystem::GetSaveData(record);
}

SaveObject::SaveObject() : _saveNumber(SaveSystem::SaveNumber()) {}
void SaveObject::SetDirty() {
    SaveSystem::SetDirty(*this);
}

SaveSystem::SaveSystem(Event<>& frameEnding)
    : _frameEnding(frameEnding), _frameEnd(frameEnding.Subscribe(WriteQueued)) {}
SaveSystem::~SaveSystem() {
    _frameEnding.Unsubscribe(_frameEnd);
    for (const auto& record : _queue)
        if (record) record->_isQueued = false;
}

void SaveSystem::SetDirty(::SaveObject& record) {
    WorldNews::Get().RecordChanged.Raise(record);
    if (!record.IsSavable || record._isQueued || !Exists()) return;
    record._isQueued = true;
    Get()._queue.emplace_back(&record);
}

namespace {
/// Stores a record. False when it is stored with the same text already.
bool WriteIfChanged(const SaveObject& record) {
    const std::string key = record.FullKey(), text = record.ToText();
    if (SaveSystem::Has(key) && SaveSystem::ReadText(key) == text) return false;
    SaveSystem::WriteText(key, text);
    SaveSystem::AddChanged(key);
    return true;
}
}  // namespace

void SaveSystem::WriteQueued() {
    for (const auto& record : std::exchange(Get()._queue, {})) {
        if (!record || !std::exchange(record->_isQueued, false) || !CanWrite(*record)) continue;
        WriteIfChanged(*record);  // `SetDirty` has already told those who show the record
    }
}

bool SaveSystem::CanWrite(const ::SaveObject& record) {
    return record.IsSavable && (record._saveNumber == SaveNumber() || IsOfDevice(record.FullKey()));
}

void SaveSystem::SaveObject(const ::SaveObject& record) {
    if (CanWrite(record) && WriteIfChanged(record)) WorldNews::Get().RecordChanged.Raise(record);
}

void SaveSystem::RemoveFromSave(::SaveObject& record) {
    record._isQueued = false;  // or the end of the frame would store the record again
    const std::string key = record.FullKey();
    if (record._saveNumber != SaveNumber() || !Has(key)) return;
    Store::Get().Delete(key);
    Get()._changes[key] = {.isDeleted = true};
    WorldNews::Get().RecordChanged.Raise(record);
}

bool SaveSystem::Load(const std::string& key, Slot into, void (*renew)(void*)) {
    return LoadWith(key, [&](const std::string& text) {
        if (HasLostItsContent(text, into)) throw JsonError("it is empty");
        try {
            ReadJson(std::string_view(text), into);
        } catch (const JsonError&) {
            renew(into.target);
            throw;
        }
    });
}

bool SaveSystem::LoadWith(const std::string& key, const std::function<void(const std::string&)>& read) {
    if (!Has(key)) {
        Log::Error("Load error, key:{} not present in save", key);
        return false;
    }
    try {
        read(ReadText(key));
        return true;
    } catch (const JsonError& e) {
        UnreadableRecords::SetAside(key, e.what());
        return false;
    }
}

SaveTexts SaveSystem::GetSaveData(const ::SaveObject& record) {
    const std::string key = record.FullKey();
    std::string text = ReadText(key);
    return text.empty() ? SaveTexts{} : SaveTexts{{key, JsonText{std::move(text)}}};
}

bool SaveSystem::Has(std::string_view key) {
    return Store::Get().Has(key);
}
std::string SaveSystem::ReadText(std::string_view key) {
    return XOREncoder::XORCipher(Store::Get().GetText(key), XOREncoder::XorChipper::Get);
}
void SaveSystem::WriteText(std::string_view key, std::string_view text) {
    Store::Get().SetText(key, XOREncoder::XORCipher(text, XOREncoder::XorChipper::Set));
}

// ---- changes for the server

void SaveSystem::AddChanged(const std::string& key) {
    if (!IsOfDevice(key)) Get()._changes[key] = {};
}

template <class Take>
void SaveSystem::TakeForSync(bool deleted, Take take) {
    for (auto& [key, change] : _changes) {
        if (change.isDeleted != deleted) continue;
        const bool isUser = SaveKeys::IsUser(key);
        // Also sends the records of a world that the player has just left: they hold the goods of purchases that the
        // player's own records name as paid out.
        change.isSent = (isUser || SaveKeys::IsOfAnyWorld(key)) && !UnreadableRecords::IsWanted(key);
        if (change.isSent) take(key, isUser);
    }
}

SaveSystem::Changed SaveSystem::GetChangedDataForSync() {
    Changed changed;
    Get().TakeForSync(false, [&](const std::string& key, bool isUser) {
        if (Has(key)) (isUser ? changed.UserSave : changed.WorldSave)[key] = {ReadText(key)};
    });
    return changed;
}

SaveSystem::Deleted SaveSystem::GetDeletedUnitsForSync() {
    Deleted deleted;
    Get().TakeForSync(true, [&](const std::string& key, bool isUser) {
        (isUser ? deleted.UserSave : deleted.WorldSave).push_back(key);
    });
    return deleted;
}

void SaveSystem::ClearChangedAndDeleteData() {
    OrderedMap<std::string, Change> left;
    for (const auto& [key, change] : Get()._changes)
        if (!change.isSent) left[key] = change;
    Get()._changes = std::move(left);
}

// ---- another save

/// True for records that suit no other device, such as the sound volume and the versions of downloaded content.
bool SaveSystem::IsOfDevice(std::string_view key) {
    return key.ends_with("_Device") || key == "ContentManager_User";
}

void SaveSystem::BeginNewSave() {
    for (const auto& record : std::exchange(_queue, {}))
        if (record) record->_isQueued = false;
    ++_saveNumber;
}

void SaveSystem::ReplaceAll(const SaveTexts& records) {
    WriteQueued();  // the device's own records stay, with their latest changes
    Store& store = Store::Get();
    OrderedMap<std::string, std::string> kept;
    for (const std::string& key : store.Keys())
        if (IsOfDevice(key)) kept[key] = store.GetText(key);
    store.DeleteAll();
    Overwrite(records);
    for (const auto& [key, text] : kept) store.SetText(key, text);
    Get()._changes.Clear();
    Get()._currentWorld.reset();  // in the new save, the player may never have been in this world
}

void SaveSystem::Overwrite(const SaveTexts& records) {
    WriteQueued();
    for (const auto& [key, text] : records) {
        WriteText(key, text.Text);
        UnreadableRecords::Forget(key);
        Get()._changes.Remove(key);
        Get()._fromServer.insert(key);
    }
    Get().BeginNewSave();
}

// ---- collections

std::vector<std::string> SaveSystem::ReadKeys(const std::string& list) {
    std::vector<std::string> keys;
    std::string fault;
    try {
        if (Has(list) && !ParseJson(ReadText(list)).is_array()) throw JsonError("it is no list");
        if (Has(list)) FromJson(ReadText(list), keys);
    } catch (const JsonError& e) {
        fault = e.what();
    }
    const auto isThere = [&](const std::string& key) {
        return Has(list + "_" + key) || UnreadableRecords::IsKept(list + "_" + key);
    };
    const std::set<std::string> named(keys.begin(), keys.end());
    if (fault.empty() && !keys.empty() && named.size() == keys.size() && std::ranges::all_of(keys, isThere))
        return keys;

    // A collection's list may name nothing, an item twice, or a missing item. A readable list counts as damaged only
    // when it lacks a stored item.
    const std::vector<std::string> items = StoredItems(list);
    if (fault.empty() && std::ranges::all_of(items, [&](const auto& item) { return named.contains(item); }))
        return keys;
    Log::Error("{} cannot be read and is kept aside: {}", list, fault.empty() ? "it has lost items" : fault);
    UnreadableRecords::Keep(list, Store::Get().GetText(list));
    // The names of missing items stay on a readable list: the items may be stored under a damaged key, and the server
    // still has them.
    if (!fault.empty()) keys.clear();
    keys.insert(keys.end(), items.begin(), items.end());
    std::set<std::string> known;
    std::erase_if(keys, [&](const std::string& key) { return key.empty() || !known.insert(key).second; });
    WriteText(list, ToJson(keys));
    UnreadableRecords::Want(list);  // the server's list may also name the items whose keys are damaged
    return keys;
}

std::vector<std::string> SaveSystem::GetSaveCollections() {
    std::vector<std::string> keys;
    const auto add = [&](const std::string& key) {
        if (Has(key)) keys.push_back(key);
    };
    for (const auto& [manager, collection] : ManagersWithCollections) {
        add(SaveKeys::User(manager) + "_" + collection);
        for (const auto& [name, world] : NamesOf<WorldName>()) add(SaveKeys::World(manager, world) + "_" + collection);
    }
    return keys;
}

std::vector<std::string> SaveSystem::GetSaveCollectionsKeys() {
    std::vector<std::string> keys;
    for (const std::string& collection : GetSaveCollections()) {
        keys.push_back(collection);
        for (const std::string& item : ReadKeys(collection)) keys.push_back(collection + "_" + item);
    }
    return keys;
}
