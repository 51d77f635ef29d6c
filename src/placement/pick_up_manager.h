#pragma once
#include "foundation/scene/singletons.h"
#include "interaction/raycast_system.h"
#include "placement/pick_up_services.h"
#include "placement/unit_creation_type.h"

/// What a finger does with buildings: a tap opens one, a long press lifts it, a drag carries it from cell to cell.
/// `PickUpActionService` ends such a placement. Shop and stock begin a placement with a unit that they have made:
///
///     PickUpManager::Instance().PickOnFreeGround(UnitsCreator::CreateNewUnit(sid, cell), FromShop);
class PickUpManager : public MonoSingleton<PickUpManager>, public IRayCastHandler {
public:
    /// Seconds of a press: how long a tap may last, when the ring of a long press appears, and how long the ring fills
    /// until the unit is lifted.
    static constexpr float ClickTime = RaycastSystem::TapTime, DelayTime = 0.3f, LiftTime = 0.55f;

    /// The unit under the finger or being placed; null without one.
    static UnitBase* ActiveUnitBase();
    static bool IsPlacing();
    static UnitCreationType InteractionType() { return Instance()._interactionType; }
    /// True while the player rearranges the city: taps then open no building.
    static bool IsReplaceMode();
    /// The cell on which the active unit is shown. The unit's record keeps the old cell until the place is confirmed.
    static Int2 RelevantGridPosVector2() { return Instance()._translation.RelevantGridPosition(); }
    static bool IsCanBeConfirmed();

    /// Begins the placement of a unit that is not on the map yet; does nothing for null.
    void SetUnitAsAlreadyPicked(UnitBase* unitBase, UnitCreationType type);
    /// Begins the placement of a new unit on free ground in sight, as near as possible to where it was made.
    void PickOnFreeGround(UnitBase* unitBase, UnitCreationType type);
    /// Begins the placement of a unit on the map, as a long press does.
    void PickFromMap(UnitBase& unit);

    // ---- during a placement
    static void MoveTo(Int2 cell);
    static void RotateUnit();
    /// Turns the unit back to how it stood before the placement.
    static void CancelPickup();
    /// Checks again whether the unit fits where it is shown, and colours it and its cells. A unit that fits comes down
    /// to the ground, unless a finger holds it.
    static void CheckUnitSquare();
    /// Shakes the unit, to show that it cannot stand where it is.
    static void Shake() { Instance()._elevate.Shake(); }
    /// Shows the buttons of the placement around the unit.
    static void SetActivePickUp();
    /// Puts the unit down on the cells where it is shown, or with `isDenied` on those from which it was lifted.
    static void DropDown(bool isDenied);
    /// Forgets the active unit, and all that belonged to its placement.
    static void ResetByDefault();

    RaycastState ActiveIn() const override { return RaycastState::PickUpManagerActive; }
    void SetUpClickedUnit(Object* mouseDownedObject) override;
    void MouseDown() override;
    void MouseUp() override;
    void MouseCancel(bool isTakenAway) override;

protected:
    void OnUpdate() override;

private:
    void SetActiveUnit(UnitBase* unit);
    bool IsPressOnActiveUnit() const;
    Routine Hold();
    bool IsFillingValid() const;
    void EndPress();
    void TryClick();
    void OpenActiveUnit();
    void PickUnit(UnitCreationType creationType);
    void TryElevateUnit(UnitCreationType creationType);
    void SetUnitComponentState(bool value);
    void SetDown();

    PickUpTranslationService _translation;
    PickUpElevateService _elevate;
    Ref<UnitBase> _activeUnitBase;
    Ref<Object> _pressDownedGo;
    RoutineHandle _fillingEnumerator;
    UnitCreationType _interactionType = UnitCreationType::Default;
    Int2 _pressedCell{0, 0};  // the unit's cell when the finger came down
    bool _isPressed = false, _wasRotated = false;
    bool _isClickOnSetUnitAsAlreadyPicked = false;  // the first tap beside a new unit does not move it
};
