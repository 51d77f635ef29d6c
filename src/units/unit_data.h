#pragma once
#include <cstdint>
#include <optional>

#include "save/save_object.h"

/// What a unit is doing. An upgrade or a craft ends at the deadline in the unit's record.
enum class ActionState { SimpleStage, Upgrade, ReadyUpgrade, Crafting, ReadyCraft };

/// The record of one building, road tile or zone in the city, or of a building that the player has put away. It is
/// saved only once the units manager has taken it in.
class UnitData final : public SaveRecord<UnitData> {
public:
    explicit UnitData(int sid = 0) : _sid(sid) { IsSavable = false; }
    /// Reads the record stored under `id`. Throws `JsonError` when the record is broken, names another id, or lacks its
    /// kind, its place or its id.
    static UnitData Read(std::string_view id, std::string_view text);

    int Id() const { return _id; }    // unique within the unit's world, from 1; 0: none yet
    int SId() const { return _sid; }  // the unit's kind
    int X() const { return _x; }      // the unit's lowest cell
    int Y() const { return _y; }
    Int2 Position() const { return {_x, _y}; }
    int Level() const { return _level; }  // 0: a building site
    ::ActionState ActionState() const { return _actionState; }
    int TemporaryWorkers() const { return _temporaryWorkers; }  // hired for the running process
    int CurrentRotation() const { return _isTurnedInHand ? !_currentRotation : _currentRotation; }  // 1: mirrored
    std::int64_t UpgradeTime() const { return _upgradeTime; }  // when the upgrade or craft ends, in Unix seconds
    std::int64_t CraftingTime() const { return _craftingTime; }
    /// The seconds of an income that had passed when an upgrade interrupted it, or the building went into the stock.
    int WorkedTime() const { return _workedTime; }
    int FormulaId() const { return _formulaId; }  // the recipe in work
    int Capacity() const { return _capacity; }    // what is left of a resource, or rewards given by a booker's house
    int ZoneOrder() const { return _zoneOrder; }  // the number of a zone's territory; 0 for all other units
    std::optional<bool> IsZoneOpen() const { return _isZoneOpen; }
    std::optional<bool> IsUndestruct() const { return _isUndestruct; }
    bool IsNew() const { return _isNew; }  // true until the player has seen the unit in the stock
    bool IsAdWatchedForProcess() const { return _isAdWatchedForProcess; }

    void SetId(int value) { Change(_id, value); }
    void SetSId(int value) { Change(_sid, value); }
    void SetX(int value) { Change(_x, value); }
    void SetY(int value) { Change(_y, value); }
    void SetPosition(Int2 cell) {
        SetX(cell.x);
        SetY(cell.y);
    }
    void SetLevel(int value) { Change(_level, value); }
    void SetActionState(::ActionState value) { Change(_actionState, value); }
    void SetTemporaryWorkers(int value) { Change(_temporaryWorkers, value); }
    void SetCurrentRotation(int value) {
        _isTurnedInHand = false;
        Change(_currentRotation, value);
    }
    /// Turns the unit during its placement: the turn shows at once, but is stored only with the new place.
    void TurnInHand() { _isTurnedInHand = !_isTurnedInHand; }
    void SetUpgradeTime(std::int64_t value) { Change(_upgradeTime, value); }
    void SetCraftingTime(std::int64_t value) { Change(_craftingTime, value); }
    void SetWorkedTime(int value) { Change(_workedTime, value); }
    void SetFormulaId(int value) { Change(_formulaId, value); }
    void SetCapacity(int value) { Change(_capacity, value); }
    void SetZoneOrder(int value) { Change(_zoneOrder, value); }
    void SetIsZoneOpen(std::optional<bool> value);
    void SetIsUndestruct(std::optional<bool> value);
    void SetIsNew(bool value) { Change(_isNew, value); }
    void SetIsAdWatchedForProcess(bool value) { Change(_isAdWatchedForProcess, value); }

    std::string GetSaveKey() const override { return std::to_string(_id); }
    static void Describe(Fields<UnitData>& f);

private:
    int _id = 0, _sid, _x = 0, _y = 0, _level = 0;
    ::ActionState _actionState = ::ActionState::SimpleStage;
    int _temporaryWorkers = 0, _currentRotation = 0, _workedTime = 0;
    std::int64_t _upgradeTime = 0, _craftingTime = 0;
    int _formulaId = 0, _capacity = 0, _zoneOrder = 0;
    std::optional<bool> _isZoneOpen, _isUndestruct;
    bool _isNew = false, _isAdWatchedForProcess = false, _isTurnedInHand = false;
};
