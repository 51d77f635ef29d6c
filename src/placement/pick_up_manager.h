#pragma once
#include "foundation/scene/singletons.h"
#include "interaction/raycast_system.h"
#include "placement/pick_up_services.h"
#include "placement/unit_creation_type.h"

/// What a finger does with buildings: a tap opens one, a long press lifts it, a drag carries it from cell to cell.
/// `PickUpActionService` ends such a placement. Shop and stock begin one with a unit that they have made:
///
///     PickUpManager::Instance().PickOnFreeGround(UnitsCreator::CreateNewUnit(sid, cell), FromShop);
class PickUpManager : public MonoSingleton<PickUpManager>, public IRayCastHandler {
public:
    /// Seconds of a press: the longest tap, until the ring shows, and from there until the unit is lifted.
    static constexpr float ClickTime = RaycastSystem::TapTime, DelayTime = 0.3f, LiftTime = 0.55f;

    /// Under the finger, or being placed.
    static UnitBase* ActiveUnitBase();
    /// The active unit is being placed.
    static bool IsPlacing();
    static UnitCreationType InteractionType() { return Instance()._interactionType; }
    /// He rearranges the city: taps open no building then.
    static bool IsReplaceMode();
    /// The cell on which the active unit is shown. Its record keeps the old one until the place is confirmed.
    static Int2 RelevantGridPosVector2() { return Instance()._translation.RelevantGridPosition(); }
    static bool IsCanBeConfirmed();

    /// Begins the placement of a unit that is not on the map yet; nothing happens for null.
    void SetUnitAsAlreadyPicked(UnitBase* unitBase, UnitCreationType type);
    /// The same on free ground in sight, as near as can be to where the unit was made.
    void PickOnFreeGround(UnitBase* unitBase, UnitCreationType type);
    /// Begins the placement of a unit on the map, as a long press does.
    void PickFromMap(UnitBase& unit);

    // ---- during a placement
    static void MoveTo(Int2 cell);
    static void RotateUnit();
    /// Turns it back as it was.
    static void CancelPickup();
    /// Finds out anew whether it fits where it is shown, and colours it and its cells. Where it fits, it comes to rest.
    static void CheckUnitSquare();
    /// It refuses its place.
    static void Shake() { Instance()._elevate.Shake(); }
    /// Its buttons appear around it.
    static void SetActivePickUp();
    /// It takes the cells where it is shown, or with `isDenied` those from which it was lifted.
    static void DropDown(bool isDenied);
    /// No unit is active any more.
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
    Int2 _pressedCell{0, 0};  // on which the unit was shown when the finger came down
    bool _isPressed = false, _wasRotated = false;
    bool _isClickOnSetUnitAsAlreadyPicked = false;  // the first tap beside a new unit does not move it
};
