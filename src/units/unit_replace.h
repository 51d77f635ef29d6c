#pragma once
#include <array>

#include "engine/core/geometry.h"

class Object;
class UnitBase;

/// Who may use a cell of the city's grid.
enum class MoveRule { IsForCitizens, IsForCars, IsForWorkers, IsOccupiedByUnit };
using MoveRules = std::array<bool, 4>;  // indexed by `MoveRule`

/// A unit's place on the grid, and its state while the player moves it.
class IReplace {
public:
    virtual ~IReplace() = default;

    virtual Int2 UnitSize() const = 0;       // in cells, as the unit is turned now
    virtual MoveRules GetRules() const = 0;  // for the cells under the unit
    int SquareCount() const { return UnitSize().x * UnitSize().y; }
    virtual void RotateUnit(bool isUpdateGrid) = 0;

    /// True when at least a part of the unit stands on closed land.
    bool OnUndiscoveredTerritory() const { return _isOnUndiscoveredTerritory; }
    virtual void SetOnUndiscoveredTerritory(bool value) { _isOnUndiscoveredTerritory = value; }

    Vec2 CurrentUnitPosition{0};  // of the unit's object, when it was last put down
    bool IsPicked = false;        // the player has picked the unit, to move it
    bool IsElevated = false;      // the picked unit is shown lifted
    bool IsCanBePlaced = false;   // the unit fits where it is now
    bool IsCanBeLifted = false;

private:
    bool _isOnUndiscoveredTerritory = false;
};

/// Who may use the cells that a unit has left: only workers walk there.
constexpr MoveRules FreeUpRules{false, false, true, false};

/// Base of the classes that keep a unit's place on the grid. Tints units grey on closed land.
class BaseReplaceComponent : public IReplace {
public:
    BaseReplaceComponent(UnitBase& unit, Int2 size) : _unit(unit), _size(size) {}

    Int2 UnitSize() const override { return _size; }
    void RotateUnit(bool) override {}
    void SetOnUndiscoveredTerritory(bool value) override;

protected:
    UnitBase& _unit;
    Int2 _size;
};

/// Keeps the place on the grid of all units but zones of land and road tiles. Nobody can walk or drive through such a
/// unit, and the player may turn it.
class CommonReplaceComponent final : public BaseReplaceComponent {
public:
    explicit CommonReplaceComponent(UnitBase& unit);

    MoveRules GetRules() const override { return {false, false, false, true}; }
    /// Turns the unit by a quarter, shown by mirroring its picture. `isUpdateGrid` is for a unit that is being placed:
    /// its record keeps the turn only once the place is confirmed.
    void RotateUnit(bool isUpdateGrid) override;
};

/// Mirrors the position of a unit's object, and the outline in which it can be tapped.
void MirrorUnitObject(Object& object);
