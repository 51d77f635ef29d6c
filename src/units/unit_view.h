#pragma once
#include "engine/core/geometry.h"

/// How a unit is tinted: grey on closed land, and green or red while the player places it.
enum class UnitViewColorChangeState { Default, Transparent, UnActive, Green, Red, RedTransparent };

class IUpdateableSortingOrder;

class IView {
public:
    virtual ~IView() = default;

    /// True while the unit is marked as picked by the player.
    virtual bool IsTagged() const = 0;
    virtual void SetTagged(bool isTagged) = 0;

    virtual Vec2 AimTargetPosition() const = 0;  // where the camera goes to show the unit
    virtual float AimTargetSize() const = 0;     // how much of the world the camera frames to show the unit
    virtual Vec2 PointerPosition() const = 0;    // where bubbles and pointers over the unit stand

    virtual int SortingOrder() const = 0;  // at the unit's saved cell
    virtual void RefreshSortingOrder(Vec2 positionInGrid) = 0;
    virtual void SetSortingOrder(bool isOnTop) = 0;  // draws a carried unit above all others
    /// Tells a part of the unit made after `Initialize` its place in the drawing order, now and at every refresh.
    virtual void AddSortingFollower(IUpdateableSortingOrder& follower) = 0;

    virtual void Initialize() = 0;
    virtual void UpdateView() = 0;  // shows the picture of the current level
    virtual void ChangeColor(UnitViewColorChangeState state) = 0;
    virtual void RotateUnit() = 0;
    virtual void IncreaseUnitCarryArea() = 0;
    virtual void DecreaseUnitCarryArea() = 0;

    /// Shows a diamond in place of the unit's picture, for the city's plan; see `PlanViewController`.
    virtual void EnableScheme() {}
    virtual void DisableScheme() {}
    /// Fits the unit's diamond in the city's plan to a unit that was turned, or whose picture has moved.
    virtual void RebuildPlan() {}
};
