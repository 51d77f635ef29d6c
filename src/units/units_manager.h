#pragma once
#include <optional>

#include "foundation/lifecycle/manager.h"
#include "save/savable.h"
#include "units/parts/units_look.h"
#include "units/queries/unit_queries.h"
#include "units/save/unit_stock.h"
#include "units/save/units_manager_save_service.h"

/// Keeps all units of the current world, from their records to their objects, and the buildings in its stock. In a
/// friend's world it shows the friend's units and saves nothing.
class UnitsManager final : public Representative<UnitsManager>, public ISavableV2, public IManager {
public:
    static constexpr GetSingleService GetSingle{};
    static constexpr GetManyService GetMany{};
    static constexpr GetRoadService GetRoad{};
    static constexpr GetZoneService GetZone{};
    static constexpr GetByDistanceService GetByDistance{};
    /// The index of all units on the map, in which `GetSingle` and the other searches look; empty before the first
    /// world.
    static const UnitsCache& Cache();

    // ---- the world
    /// Adds a unit that the player has placed to the world, and with `isNeedUpdateData` to the world's save.
    static void PushToWorldSave(UnitBase& unit, bool isNeedResetId, bool isNeedUpdateData);
    static void RemoveFromWorldSave(UnitBase& unit);
    /// Puts the unit of a stored record on the map; null for a kind that cannot be shown.
    static UnitBase* SpawnUnit(UnitData record);
    static void DestroyUnit(UnitBase& unit, bool isRemoveFromSave);
    static bool IsExistInWorldById(int id);
    static bool IsExistInWorldBySid(int sid) { return GetSingle.BySid(sid); }
    /// Counts the units of a kind on the map and in the stock; `isNeedIgnoreFoundation` leaves out building sites.
    static int GetCount(int sid, bool isNeedIgnoreFoundation);
    static std::string GetSaveCollectionUnitsKey() { return UnitsManagerSaveService::SaveCollectionKey(); }
    /// Maps the save key of the list of units to their ids. Zones, and ids that have no unit on the map, come first,
    /// or not at all without `isNeedZones`.
    static OrderedMap<std::string, std::vector<int>> GetUnitsSaveKeys(bool isNeedZones);
    static void ShowLoadedUnitsCount();
    /// Stores the records of all units on the map, as if each had changed.
    static void RegisterAllUnitsForSave();

    // ---- the stock: buildings that the player has put away, or was given, and can place
    static std::vector<UnitData*> GetStockUnits();
    /// The ids of the buildings in the stock, grouped by the cells that they take; see `UnitStock::Group`.
    static UnitStock::Cells GetStockUnits(bool hasSingleLevel);
    /// Finds a building in the stock by its id or by its kind; null when there is none.
    static UnitData* GetUnitDataFromStockById(int id);
    static UnitData* GetUnitDataFromStockBySid(int sid);
    static bool ContainsInStockBySid(int sid) { return GetUnitDataFromStockBySid(sid); }
    static int GetUnitsCountOnStock(int sid);
    /// Puts a building into the stock. A unit of the map leaves the map's save, and the caller has to destroy its
    /// object. A new building that only another town can build is kept for that town, see `Parcels`.
    static void PushToStock(UnitData record);
    static void RemoveFromStock(int id);
    /// Saves the stock, after one of its records was changed.
    static void SaveStock();
    static bool IsCanBePutInStock(const UnitData& record);
    static UnitStockCounter& StockCounter() { return Instance()->_stockCounter; }

    static void CheckRecords();
    void LoadData() override;
    void SaveData() override;
    bool IsNeedSaveAuto() const override { return false; }  // each record is written when it changes
    SaveTexts GetSaveDataForSync() const override { return _save.GetSaveDataForSync(); }
    Routine Load(GameState state) override;
    void Unload(GameState) override;

private:
    Routine ReadUnits();
    Routine ReadFriendUnits();
    Routine SpawnUnits();
    Routine UpdateRoadPathsAsync();
    void CheckZonePresence();
    void RestoreUnitsOpenZoneState();

    UnitsCache _cache;
    UnitsManagerSaveService _save;
    UnitStockCounter _stockCounter;
    std::optional<UnitsLook> _look;
    std::vector<UnitData> _records;  // of the world that is being loaded
    bool _isShouldSave = false;      // the world is the player's own
};
