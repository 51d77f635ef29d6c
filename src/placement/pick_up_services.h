#pragma once
#include "engine/motion/sequence.h"

class UnitBase;

// The small jobs of `PickUpManager`.

/// Moves the active unit over the grid. Its footprint never leaves it.
class PickUpTranslationService {
public:
    void SetUnit(UnitBase* unit);
    /// Where it is shown; (0, 0) without a unit.
    Int2 RelevantGridPosition() const { return _relevantGridPosition; }
    void SetUnitPosition(Int2 cell);
    void MoveUnitToHitPosition();

    /// From now on the unit keeps its distance to a finger that is there on the screen.
    void StartDrag(Vec2 finger) { _dragGridPosition = GetGridPosition(finger); }
    /// Answers whether it has come to another cell.
    bool MoveUnitByDrag();

private:
    /// The even cell under a finger.
    Int2 GetGridPosition(Vec2 finger) const;
    Int2 WithinGrid(Int2 cell) const;

    Ref<UnitBase> _unit;
    Int2 _relevantGridPosition{0, 0}, _dragGridPosition{0, 0};
};

/// Lifts a unit, turns it and puts it down again. In the city's plan nothing leaves the ground.
class PickUpElevateService {
public:
    static constexpr float ElevateShift = 0.2f;

    /// Takes it up, and remembers how it stood.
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
/// The player may lift it now.
bool IsCanBePicked(const UnitBase& unit);
}  // namespace PickUpValidationService

namespace PickUpViewService {
/// Sets `IsCanBePlaced`, and shows on the stand what is in the way.
void CheckUnitSquare(UnitBase& unit, Int2 cell);
/// Red where it cannot stand, and faint while it is lifted. `CheckUnitSquare` comes first.
void SetUnitViewByOccupation(UnitBase& unit);
}  // namespace PickUpViewService
