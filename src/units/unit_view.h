#pragma once
#include "engine/core/geometry.h"

/// How a unit is tinted: on closed land it is grey, while it is placed green or red.
enum class UnitViewColorChangeState { Default, Transparent, UnActive, Green, Red, RedTransparent };

class IUpdateableSortingOrder;

/// How a unit is drawn.
class IView {
public:
    virtual ~IView() = default;

    /// The player has picked it.
    virtual bool IsTagged() const = 0;
    virtual void SetTagged(bool isTagged) = 0;

    virtual Vec2 AimTargetPosition() const = 0;  // where the camera goes to show it
    virtual float AimTargetSize() const = 0;     // and how much of the world it frames
    virtual Vec2 PointerPosition() const = 0;    // where bubbles and pointers over it stand

    virtual int SortingOrder() const = 0;  // at its saved cell
    virtual void RefreshSortingOrder(Vec2 positionInGrid) = 0;
    virtual void SetSortingOrder(bool isOnTop) = 0;  // above all others while it is carried
    /// For a part that comes after `Initialize`: it is told the order now, and at every refresh.
    virtual void AddSortingFollower(IUpdateableSortingOrder& follower) = 0;

    virtual void Initialize() = 0;
    virtual void UpdateView() = 0;  // takes the picture of the current level
    virtual void ChangeColor(UnitViewColorChangeState state) = 0;
    virtual void RotateUnit() = 0;
    virtual void IncreaseUnitCarryArea() = 0;
    virtual void DecreaseUnitCarryArea() = 0;

    /// A diamond in place of the picture, and back; see `PlanViewController`.
    virtual void EnableScheme() {}
    virtual void DisableScheme() {}
    /// The footprint was turned, or the picture stands elsewhere.
    virtual void RebuildPlan() {}
};
