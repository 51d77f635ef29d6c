#include "units/save/units_manager_save_service.h"

#include <algorithm>
#include <charconv>

#include "engine/core/log.h"
#include "engine/store/store.h"
#include "foundation/cloud/cloud_services_manager.h"
#include "save/save_system.h"
#include "save/unreadable_records.h"
#include "server/configuration/app_config_root.h"

namespace {

void Report(const std::string& line) {
    Log::Error("{}", line);
    CloudServicesManager::CrashReport.Log(line);
}

/// Reads a unit's id from the key of its record; no value for a key under which no unit would be stored.
std::optional<int> IdOf(const std::string& key) {
    int id = 0;
    const auto [end, error] = std::from_chars(key.data(), key.data() + key.size(), id);
    const bool isWhole = error == std::errc() && end == key.data() + key.size();
    return isWhole && std::to_string(id) == key ? std::optional(id) : std::nullopt;
}

/// Reads a stock of buildings. When some of them are damaged, the others are stored again, in case the server has no
/// better copy. The damaged ones are kept as if they had stood on the map, so their ids stay taken.
void ReadStock(const std::string& key, StockUnitsData& stock) {
    const auto read = [&](const std::string& text) {
        const auto unreadable = stock.Read(text);
        for (const auto& [id, record] : unreadable) UnreadableRecords::Keep(key + "_WorldUnit_" + id, record);
        if (!unreadable.IsEmpty()) throw JsonError(fmt::format("unit {} is damaged", unreadable.begin()->first));
    };
    if (SaveSystem::Has(key) && !SaveSystem::LoadWith(key, read)) SaveSystem::WriteText(key, stock.ToText());
}

}  // namespace

// ---- reading

void UnitsManagerSaveService::CheckRecords(const std::function<void(const UnitData&)>& check) {
    for (const std::string& stockKey : SaveKeys::InAllWorlds(StockUnitsData().GetSaveKey())) {
        StockUnitsData stock;
        ReadStock(stockKey, stock);
        const std::string list = stockKey + "_WorldUnit";
        for (const std::string& id : SaveSystem::ReadKeys(list)) {
            const std::string key = list + "_" + id;
            if (UnreadableRecords::HasItem(key))
                SaveSystem::LoadWith(key, [&](const std::string& text) { check(UnitData::Read(id, text)); });
        }
    }
}

void UnitsManagerSaveService::LoadUnits() {
    Reset();
    _collection.emplace(SaveCollectionKey());
    const std::vector<std::string> keys = _collection->CollectionKeys();
    for (const std::string& key : keys) {
        const std::optional<int> id = IdOf(key);
        const std::string fullKey = SaveCollectionKey() + "_" + key;
        if (!id) {
            Report(fmt::format("{} is no unit", fullKey));
        } else if (IsExistInWorld(*id)) {
            Report(fmt::format("Duplicate id {} in save collection", *id));
        } else if (SaveSystem::Has(fullKey)) {
            _unitsId.push_back(*id);
            _known.insert(*id);
        } else if (!UnreadableRecords::IsKept(fullKey)) {
            Report(fmt::format("unit with key:{} not present in prefs, but collection have it", fullKey));
            _collection->RemoveKey(key);
        }
    }
    LoadStock();
    if (!SaveSystem::Has(_stock.GetSaveKey())) SaveStock();
}

void UnitsManagerSaveService::LoadStock() {
    ReadStock(_stock.GetSaveKey(), _stock);
    _isStockLoaded = true;
    SeparateFromMap();
}

/// Makes sure that no id is both in the stock and on the map. A building in both places stays only on the map. Two
/// different buildings got the same id before the player's first visit to the world, and the one in the stock gets a
/// new id.
void UnitsManagerSaveService::SeparateFromMap() {
    for (const int id : _unitsId) {
        UnitData* stored = _stock.Find(id);
        if (!stored) continue;
        Report(fmt::format("unit {} is in the stock and on the map", id));
        const std::optional<UnitData> placed = ReadUnit(id);
        if (placed && placed->SId() != stored->SId())
            SetNewIdToUnit(*stored);
        else
            _stock.Remove(id);
    }
}

void UnitsManagerSaveService::Reset() {
    _collection.reset();
    _unitsId.clear();
    _known.clear();
    _stock = {};
    _isStockLoaded = false;
}

std::optional<UnitData> UnitsManagerSaveService::ReadUnit(int id) const {
    const std::string key = std::to_string(id), fullKey = SaveCollectionKey() + "_" + key;
    std::optional<UnitData> unit;
    if (SaveSystem::Has(fullKey))
        SaveSystem::LoadWith(fullKey, [&](const std::string& text) { unit = UnitData::Read(key, text); });
    return unit;
}

// ---- the map

void UnitsManagerSaveService::Register(UnitData& record) {
    _collection->RegisterObject(record);
    record.MarkSavable();
}

bool UnitsManagerSaveService::IsIdTaken(int id) const {
    return _known.contains(id) || _stock.Find(id) ||
           UnreadableRecords::IsKept(fmt::format("{}_{}", SaveCollectionKey(), id));
}

void UnitsManagerSaveService::SetNewIdToUnit(UnitData& record) {
    if (AppConfigRoot::Get().IsMapEditorEnabled()) _lastId = std::max(_lastId, FirstEditorId - 1);
    do ++_lastId;
    while (IsIdTaken(_lastId));
    record.SetId(_lastId);
}

void UnitsManagerSaveService::PushToWorld(UnitData& record, bool isNeedResetId) {
    if (isNeedResetId || record.Id() < 1 || IsIdTaken(record.Id())) SetNewIdToUnit(record);
    _unitsId.push_back(record.Id());
    _known.insert(record.Id());
    record.MarkSavable();
    _collection->RegisterObject(record);
}

void UnitsManagerSaveService::RemoveFromWorld(UnitData& record) {
    if (!_known.erase(record.Id())) return;
    std::erase(_unitsId, record.Id());
    _collection->RemoveObject(record);
    record.IsSavable = false;
}

// ---- the stock

void UnitsManagerSaveService::PushToStock(UnitData record) {
    RemoveFromWorld(record);
    if (record.Id() < 1 || IsIdTaken(record.Id())) SetNewIdToUnit(record);
    _stock.Add(std::move(record));
    SaveStock();
}
bool UnitsManagerSaveService::ContainsInStockBySid(int sid, int buildingsLevel) const {
    return std::ranges::any_of(_stock.Units(),
                               [&](const auto& unit) { return unit->SId() == sid && unit->Level() < buildingsLevel; });
}

void UnitsManagerSaveService::RemoveFromStock(int id) {
    if (!_stock.Remove(id)) return;
    SaveStock();
    // On the map editor's map, a building that comes out of the stock is not known here, but keeps its id.
    if (AppConfigRoot::Get().IsMapEditorEnabled()) _lastId = std::max(_lastId, id);
}
void UnitsManagerSaveService::SaveStock() const {
    if (_isStockLoaded) SaveSystem::SaveObject(_stock);
}

// ---- all

void UnitsManagerSaveService::Save() const {
    if (!_collection) return;
    _collection->SaveKeys();
    SaveStock();
}

SaveTexts UnitsManagerSaveService::GetSaveDataForSync() const {
    if (!_collection) return {};
    SaveTexts texts = SaveSystem::GetSaveData(_stock);
    if (std::string keys = _collection->GetSavedKeys(); !keys.empty()) texts[_collection->CollectionSaveKey()] = {keys};
    return texts;
}

void UnitsManagerSaveService::Clear() {
    if (!_collection) return;
    const std::string& list = _collection->CollectionSaveKey();
    for (const std::string& key : _collection->CollectionKeys()) Store::Get().Delete(list + "_" + key);
    Store::Get().Delete(list);
    Store::Get().Flush();
    Reset();
}
