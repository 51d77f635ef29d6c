#pragma once
#include <functional>
#include <optional>
#include <unordered_set>

#include "save/save_collection.h"
#include "units/save/stock_units_data.h"

/// What is saved of the units of one world: those on its map, each with a record of its own, and its stock. It reads
/// the world that is current, and changes only what it has read.
class UnitsManagerSaveService {
public:
    /// The first id of what the map editor adds. Players' buildings take the lowest free ids, which so stay the same.
    static constexpr int FirstEditorId = 5000;

    static std::string SaveCollectionKey() { return SaveKeys::World("UnitsManager") + "_WorldUnit"; }

    /// Of all worlds, see `ISavableV2`. `check` throws `JsonError` for a unit of the map that makes no sense.
    static void CheckRecords(const std::function<void(const UnitData&)>& check);

    /// A world that has no lists yet gets empty ones.
    void LoadUnits();
    /// Without the map, for a world that may not have begun.
    void LoadStock();
    bool IsLoaded() const { return _collection.has_value(); }
    /// Forgets the world. What is stored stays.
    void Reset();
    /// Deletes the records of all units on the map from the device, and their key list.
    void Clear();

    // ---- the map
    /// In the order in which they came.
    const std::vector<int>& UnitsId() const { return _unitsId; }
    bool IsExistInWorld(int id) const { return _known.contains(id); }
    /// No value for a record that cannot be read. It is set aside, and its id stays taken.
    std::optional<UnitData> ReadUnit(int id) const;
    /// A record that was read is saved from now on whenever it changes.
    void Register(UnitData& record);
    /// A unit comes to the map. It gets a new id when it has none, when its own is taken, or with `isNeedResetId`.
    void PushToWorld(UnitData& record, bool isNeedResetId);
    void RemoveFromWorld(UnitData& record);

    // ---- the stock
    const StockUnitsData& Stock() const { return _stock; }
    /// Whether a building of this kind is stored whose level is below `buildingsLevel`.
    bool ContainsInStockBySid(int sid, int buildingsLevel) const;
    /// From the map, where it is forgotten, or a new one.
    void PushToStock(UnitData record);
    void RemoveFromStock(int id);
    /// Nothing happens unless it was read: an empty one would take the place of the stored one.
    void SaveStock() const;

    // ---- all
    void Save() const;
    SaveTexts GetSaveDataForSync() const;

private:
    bool IsIdTaken(int id) const;
    void SetNewIdToUnit(UnitData& record);
    void SeparateFromMap();

    std::optional<SaveCollection> _collection;
    std::vector<int> _unitsId;
    std::unordered_set<int> _known;
    StockUnitsData _stock;
    bool _isStockLoaded = false;
    int _lastId = 0;  // that was given out; worlds come and go, but it only grows
};
