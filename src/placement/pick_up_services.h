#pragma once
#include "engine/motion/sequence.h"

class UnitBase;

// The small jobs of `PickUpManager`: moving, lifting and colouring the unit that is being placed.

/// Moves the active unit over the grid, which the unit's footprint never leaves.
class PickUpTranslationService {
public:
    void SetUnit(UnitBase* unit);
    /// The cell where the unit is shown; (0, 0) without a unit.
    Int2 RelevantGridPosition() const { return _relevantGridPosition; }
    void SetUnitPosition(Int2 cell);
    void MoveUnitToHitPosition();

    /// Begins a drag at the screen's point `finger`: from now on the unit keeps its distance to the finger.
    void StartDrag(Vec2 finger) { _dragGridPosition = GetGridPosition(finger); }
    /// Moves the unit with the finger, and answers whether it has come to another cell.
    bool MoveUnitByDrag();

private:
    /// The cell under a finger, rounded down to even numbers, as all buildings stand on even cells.
    Int2 GetGridPosition(Vec2 finger) const;
    Int2 WithinGrid(Int2 cell) const;

    Ref<UnitBase> _unit;
    Int2 _relevantGridPosition{0, 0}, _dragGridPosition{0, 0};
};

/// Lifts a unit, turns it and puts it down again. While the city is shown as a plan, nothing leaves the ground.
class PickUpElevateService {
public:
    static constexpr float ElevateShift = 0.2f;

    /// Picks the unit up, and remembers how it was turned.
    void ElevateUnit(UnitBase& unit);
    void LiftUnit();
    void DownUnit();
    void Shake();
    void Rotate();
    void DropDown(bool isDenied, Int2 cell);

private:
    void MoveToHeight(float height, Ease ease);

    Ref<UnitBase> _unit;
    int _irrelevantRotation = 0;
    Sequence _lift, _shakePosition;
};

namespace PickUpValidationService {
bool IsCanBePicked(const UnitBase& unit);
}  // namespace PickUpValidationService

namespace PickUpViewService {
/// Sets the unit's `IsCanBePlaced`, and shows on the ground under it what is in the way.
void CheckUnitSquare(UnitBase& unit, Int2 cell);
/// Colours the unit: red where it cannot stand, and faint while it is lifted. Call `CheckUnitSquare` first.
void SetUnitViewByOccupation(UnitBase& unit);
}  // namespace PickUpViewService
