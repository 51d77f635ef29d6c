#pragma once
#include <optional>

#include "foundation/lifecycle/manager.h"
#include "save/savable.h"
#include "units/parts/units_look.h"
#include "units/queries/unit_queries.h"
#include "units/save/unit_stock.h"
#include "units/save/units_manager_save_service.h"

/// Keeps all units of the current world, from their records to their objects, and the buildings that wait in its stock.
/// In a friend's world it shows the friend's units and saves nothing of them.
class UnitsManager final : public Representative<UnitsManager>, public ISavableV2, public IManager {
public:
    static constexpr GetSingleService GetSingle{};
    static constexpr GetManyService GetMany{};
    static constexpr GetRoadService GetRoad{};
    static constexpr GetZoneService GetZone{};
    static constexpr GetByDistanceService GetByDistance{};
    /// What these answer from; empty before the first world.
    static const UnitsCache& Cache();

    // ---- the world
    /// Takes a unit that the player has placed into the world, and with `isNeedUpdateData` into its save.
    static void PushToWorldSave(UnitBase& unit, bool isNeedResetId, bool isNeedUpdateData);
    static void RemoveFromWorldSave(UnitBase& unit);
    /// Puts the unit of a stored record on the map; null for a kind that cannot be shown.
    static UnitBase* SpawnUnit(UnitData record);
    static void DestroyUnit(UnitBase& unit, bool isRemoveFromSave);
    static bool IsExistInWorldById(int id);
    static bool IsExistInWorldBySid(int sid) { return GetSingle.BySid(sid); }
    /// On the map and in the stock.
    static int GetCount(int sid, bool isNeedIgnoreFoundation);
    static std::string GetSaveCollectionUnitsKey() { return UnitsManagerSaveService::SaveCollectionKey(); }
    /// The ids of the world's key list under its key. Zones, and ids without a unit, come first or not at all.
    static OrderedMap<std::string, std::vector<int>> GetUnitsSaveKeys(bool isNeedZones);
    static void ShowLoadedUnitsCount();
    /// Stores all records, as if each had changed.
    static void RegisterAllUnitsForSave();

    // ---- the stock: buildings that the player has put away, or was given, and can place
    static std::vector<UnitData*> GetStockUnits();
    /// By the cells that they take, see `UnitStock::Group`.
    static UnitStock::Cells GetStockUnits(bool hasSingleLevel);
    /// Null when there is none.
    static UnitData* GetUnitDataFromStockById(int id);
    static UnitData* GetUnitDataFromStockBySid(int sid);
    static bool ContainsInStockBySid(int sid) { return GetUnitDataFromStockBySid(sid); }
    static int GetUnitsCountOnStock(int sid);
    /// A unit of the map leaves its save; what is left of it there is to be destroyed. A new one that only another town
    /// can build goes there, see `Parcels`.
    static void PushToStock(UnitData record);
    static void RemoveFromStock(int id);
    /// After a stored record was changed.
    static void SaveStock();
    static bool IsCanBePutInStock(const UnitData& record);
    static UnitStockCounter& StockCounter() { return Instance()->_stockCounter; }

    static void CheckRecords();
    void LoadData() override;
    void SaveData() override;
    bool IsNeedSaveAuto() const override { return false; }  // records are written when they change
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
    bool _isShouldSave = false;      // it is the player's own
};
