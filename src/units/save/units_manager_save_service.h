#pragma once
#include <functional>
#include <optional>
#include <unordered_set>

#include "save/save_collection.h"
#include "units/save/stock_units_data.h"

/// Loads and saves the units of one world: those on its map, each with a record of its own, and its stock. It works on
/// the current world, and changes only what it has read.
class UnitsManagerSaveService {
public:
    /// The map editor gives ids from this one on to what it adds to a start save. A new player's first building then
    /// gets the same id as ever, and tests call it by that.
    static constexpr int FirstEditorId = 5000;

    static std::string SaveCollectionKey() { return SaveKeys::World("UnitsManager") + "_WorldUnit"; }

    /// Checks the records of all worlds, see `ISavableV2`. `check` throws `JsonError` for a unit of the map that makes
    /// no sense.
    static void CheckRecords(const std::function<void(const UnitData&)>& check);

    /// Reads which units stand on the map, and the stock. A world that has no lists of them yet gets empty ones.
    void LoadUnits();
    /// Reads the stock without the map, for a world whose map may not have been saved yet.
    void LoadStock();
    bool IsLoaded() const { return _collection.has_value(); }
    /// Forgets what was read of the world. The stored records stay as they are.
    void Reset();
    /// Deletes the records of all units on the map from the device, and their key list.
    void Clear();

    // ---- the map
    /// The ids of the units on the map, in the order in which they came.
    const std::vector<int>& UnitsId() const { return _unitsId; }
    bool IsExistInWorld(int id) const { return _known.contains(id); }
    /// Reads the record of a unit on the map. One that cannot be read gives no value; it is set aside, and its id stays
    /// taken.
    std::optional<UnitData> ReadUnit(int id) const;
    /// Saves a unit's record from now on whenever it changes.
    void Register(UnitData& record);
    /// Adds a unit to the map. It gets a new id when it has none, when its own is taken, or with `isNeedResetId`.
    void PushToWorld(UnitData& record, bool isNeedResetId);
    void RemoveFromWorld(UnitData& record);

    // ---- the stock
    const StockUnitsData& Stock() const { return _stock; }
    /// Whether the stock holds a building of this kind whose level is below `buildingsLevel`.
    bool ContainsInStockBySid(int sid, int buildingsLevel) const;
    /// Puts a building into the stock: a new one, or one from the map, which then no longer counts as standing there.
    void PushToStock(UnitData record);
    void RemoveFromStock(int id);
    /// Saves the stock, but only once it was read: an empty stock would take the place of the stored one.
    void SaveStock() const;

    // ---- map and stock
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
    int _lastId = 0;  // the last id given out; it keeps growing when another world comes
};
