#pragma once
#include <array>

#include "engine/core/geometry.h"

class Object;
class UnitBase;

/// Who may use a cell.
enum class MoveRule { IsForCitizens, IsForCars, IsForWorkers, IsOccupiedByUnit };
using MoveRules = std::array<bool, 4>;  // by `MoveRule`

/// Where a unit stands on the grid, and what placement makes of it.
class IReplace {
public:
    virtual ~IReplace() = default;

    virtual Int2 UnitSize() const = 0;       // in cells, as it is turned now
    virtual MoveRules GetRules() const = 0;  // of the cells under it
    int SquareCount() const { return UnitSize().x * UnitSize().y; }
    virtual void RotateUnit(bool isUpdateGrid) = 0;

    /// Its land is closed, at least a part of it.
    bool OnUndiscoveredTerritory() const { return _isOnUndiscoveredTerritory; }
    virtual void SetOnUndiscoveredTerritory(bool value) { _isOnUndiscoveredTerritory = value; }

    Vec2 CurrentUnitPosition{0};  // of its object, where it was placed
    bool IsPicked = false;        // by the player, to be moved
    bool IsElevated = false;      // and shown lifted
    bool IsCanBePlaced = false;   // where it is now
    bool IsCanBeLifted = false;

private:
    bool _isOnUndiscoveredTerritory = false;
};

/// Of cells that a unit has left: workers walk there.
constexpr MoveRules FreeUpRules{false, false, true, false};

/// Units on closed land are grey.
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

/// Of all units but road tiles. Nobody gets through them, and the player may turn them.
class CommonReplaceComponent final : public BaseReplaceComponent {
public:
    explicit CommonReplaceComponent(UnitBase& unit);

    MoveRules GetRules() const override { return {false, false, false, true}; }
    /// Turns the unit by a quarter, shown by mirroring. With `isUpdateGrid` it is being placed, and its record turns
    /// once the place is taken.
    void RotateUnit(bool isUpdateGrid) override;
};

/// Mirrors a unit's object: where it stands, and what of it can be tapped.
void MirrorUnitObject(Object& object);
