/*
 * Carries a unit through a placement: follows the finger from cell to cell, animates the height,
 * tests the ground and colours the picture. The shown cell lives in the translation service, while
 * the unit's record keeps the old one until `DropDown` writes it. The services share the flags of
 * `IReplace`, so order matters: `ElevateUnit` comes before a lift or turn, `CheckUnitSquare`
 * before colouring, and `DropDown` last, as it reads `IsCanBePlaced` and then clears it.
 */
#include "placement/pick_up_services.h"

#include <glm/common.hpp>
#include <utility>

#include "economy/audio/audio_manager.h"
#include "engine/motion/motion.h"
#include "foundation/lifecycle/play_state.h"
#include "gamedata/world/vector_extension.h"
#include "interaction/interaction_system.h"
#include "interaction/rearranging.h"
#include "units/parts/plan/plan_view_controller.h"
#include "units/parts/stand/unit_stand.h"
#include "units/unit_base.h"
#include "world/grid_manager.h"

// ---- following the finger

void PickUpTranslationService::SetUnit(UnitBase* unit) {
    _unit = unit;
    _relevantGridPosition = unit ? unit->UnitData.Position() : Int2(0);
}

// Keeps the whole footprint on the grid: with 100 cells and a unit of 4, the highest cell is 96.
// Needs a unit, whose size sets that limit.
Int2 PickUpTranslationService::WithinGrid(Int2 cell) const {
    return glm::max(Int2(0), glm::min(cell, GridManager::Size() - _unit->ReplaceComponent->UnitSize()));
}

Int2 PickUpTranslationService::GetGridPosition(Vec2 finger) const {
    const Vec2 point = InteractionSystem::CameraControl().ScreenToWorldPoint(finger);
    return GridManager::ClampPositionWithScaleCoff(WithinGrid(Int2(VectorExtension::toGridDimension(point))));
}

void PickUpTranslationService::MoveUnitToHitPosition() {
    SetUnitPosition(GetGridPosition(InteractionSystem::Input().Position()));
}

void PickUpTranslationService::SetUnitPosition(Int2 cell) {
    _relevantGridPosition = WithinGrid(cell);
    _unit->Root().SetPosition(VectorExtension::toWorldDimension(_relevantGridPosition));
    _unit->UpdateSortingOrder(Vec2(_relevantGridPosition));
}

bool PickUpTranslationService::MoveUnitByDrag() {
    const Int2 finger = GetGridPosition(InteractionSystem::Input().Position());
    // Adds the finger's step, not its place, so the unit does not jump under the finger: from cell
    // 10 to 14 the step is 4, and a unit at 6 goes to 10.
    const Int2 step = finger - std::exchange(_dragGridPosition, finger);
    if (step == Int2(0)) return false;
    SetUnitPosition(_relevantGridPosition + step);
    return true;
}

// ---- up and down

void PickUpElevateService::ElevateUnit(UnitBase& unit) {
    _lift.Complete();  // the last unit may still be on its way down, and may be this one
    _unit = &unit;
    IReplace& place = *unit.ReplaceComponent;
    place.IsPicked = place.IsCanBeLifted = true;
    // `MoveToHeight` counts from this height, so it is read after `Complete` and before the lift;
    // otherwise a height in mid-air would pass for the ground.
    place.CurrentUnitPosition = unit.GetObject().Position();
    _irrelevantRotation = unit.UnitData.CurrentRotation();
    if (!PlanViewController::IsSchemeActive()) LiftUnit();
    unit.UnitView->SetSortingOrder(true);
    unit.UnitView->IncreaseUnitCarryArea();
}

void PickUpElevateService::LiftUnit() {
    MoveToHeight(ElevateShift, Ease::InQuint);
    _unit->ReplaceComponent->IsElevated = true;
}

void PickUpElevateService::DownUnit() {
    MoveToHeight(0, Ease::OutQuint);
    _unit->ReplaceComponent->IsElevated = false;
    AudioManager::SfxPlayer.Play("ObjectSet");
}

// Counts from the stored ground height, not the present one, so a lift that is cut short and
// restarted does not add up. The old lift is killed, as two would pull at the same height.
void PickUpElevateService::MoveToHeight(float height, Ease ease) {
    constexpr float Duration = 0.3f;
    if (PlanViewController::IsSchemeActive()) return;
    _shakePosition.Complete();
    _lift.Kill();
    const float y = _unit->ReplaceComponent->CurrentUnitPosition.y + height;
    _lift = Motion::Play(MoveTo(_unit, OnlyY(y), Duration).Ease(ease));
    // Rebuild the unit's footprint, which takes the taps: it has moved with the lifted picture, but has to stay on the
    // ground.
    _lift.OnComplete([unit = _unit] { unit->UnitView->RebuildPlan(); }).EndWith(*_unit);
}

void PickUpElevateService::Shake() {
    if (!_unit) return;
    // Finish both motions first, or the shake would start from a place in between.
    _lift.Complete();
    _shakePosition.Complete();
    _shakePosition = Motion::Play(ShakePosition(_unit, {0.05f, 0.025f}, 0.7f, {.Vibrato = 10, .Randomness = 0}));
}

void PickUpElevateService::Rotate() {
    _shakePosition.Complete();
    _unit->ReplaceComponent->RotateUnit(true);
    _unit->UnitView->RotateUnit();
}

void PickUpElevateService::DropDown(bool isDenied, Int2 cell) {
    UnitBase& unit = *_unit;
    IReplace& place = *unit.ReplaceComponent;
    UnitData& record = unit.UnitData;
    _shakePosition.Complete();
    if (place.IsElevated) DownUnit();

    // A unit that is denied or does not fit keeps its recorded cell and is turned back. One more
    // turn is enough, as the code counts two turns as none.
    if (place.IsCanBePlaced && !isDenied)
        record.SetPosition(cell);
    else if (record.CurrentRotation() != _irrelevantRotation)
        Rotate();
    record.SetCurrentRotation(record.CurrentRotation());
    unit.Root().SetPosition(VectorExtension::toWorldDimension(record.Position()));

    unit.UnitView->DecreaseUnitCarryArea();
    unit.UnitView->SetSortingOrder(false);
    unit.UpdateSortingOrder();
    unit.UnitView->ChangeColor(UnitViewColorChangeState::Default);
    // Occupies the cells under the unit, so the record must already hold its final cell.
    GridManager::AssignmentUnitSquare(unit);
    place.IsCanBePlaced = place.IsPicked = place.IsCanBeLifted = false;
    if (unit.UnitStand) unit.UnitStand->SetProgressState(ProgressState::None);
}

// ---- what may be lifted, and where it fits

bool PickUpValidationService::IsCanBePicked(const UnitBase& unit) {
    if (!unit.UnitAdminData || !unit.ReplaceComponent) return false;
    const Config& config = unit.UnitAdminData->AdminData.Config;
    // Even a movable building stays where it is while it is abandoned and at level 0.
    if (!config.IsMovable || (config.IsAbandoned && unit.UnitData.Level() == 0)) return false;
    return !unit.ReplaceComponent->OnUndiscoveredTerritory() && !PlayState::IsVisitingFriend() &&
           !Rearranging::IsPlacement();
}

void PickUpViewService::CheckUnitSquare(UnitBase& unit, Int2 cell) {
    IReplace& place = *unit.ReplaceComponent;
    // A unit with a stand lets the stand judge the cell; others ask the grid about their
    // footprint.
    place.IsCanBePlaced =
        unit.UnitStand ? unit.UnitStand->ShowPlace(cell) : GridManager::IsThereAnyPlaceOnGrid(cell, place.UnitSize());
}

void PickUpViewService::SetUnitViewByOccupation(UnitBase& unit) {
    using enum UnitViewColorChangeState;
    const IReplace& place = *unit.ReplaceComponent;
    // `PickUpManager` may lower the unit between the check and this call, so one that fits goes
    // from `Transparent` to `Green` when the finger lets go.
    if (place.IsElevated)
        unit.UnitView->ChangeColor(place.IsCanBePlaced ? Transparent : RedTransparent);
    else
        unit.UnitView->ChangeColor(place.IsCanBePlaced ? Green : Red);
}
