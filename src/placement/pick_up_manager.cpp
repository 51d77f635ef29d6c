#include "placement/pick_up_manager.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <utility>

#include "engine/core/clock.h"
#include "engine/input/input.h"
#include "engine/scene/picking.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/logging/debug_logger.h"
#include "foundation/lookups/texts.h"
#include "gamedata/world/vector_extension.h"
#include "interaction/interaction_system.h"
#include "interaction/rearranging.h"
#include "placement/pick_up_action_service.h"
#include "placement/placement_windows.h"
#include "server/time/timer.h"
#include "ui/framework/guidance/arrows.h"
#include "ui/framework/guidance/world_raycast_blocker.h"
#include "ui/framework/rewards/reward_service.h"
#include "units/bubbles/unit_notification_component.h"
#include "units/parts/animation/unit_animation_component.h"
#include "units/parts/animation/unit_culture_component.h"
#include "units/parts/plan/plan_view_controller.h"
#include "units/unit_base.h"
#include "world/grid_manager.h"

namespace {

/// Ends the scrolling of the map that a building at the screen's edge began. A camera that a window has blocked since
/// stays blocked.
void EndEdgeScrolling() {
    CameraControlBase& camera = InteractionSystem::CameraControl();
    if (camera.MovementType() == CameraMovementType::Boundary) camera.SetMovementType(CameraMovementType::Default);
}

/// False where other buildings' pictures hide some of the ground up to `reach` cells from the unit's middle.
bool IsInSight(const UnitBase& unit, Int2 cell, Vec2 reach) {
    const Vec2 middle = Vec2(cell) + Vec2(unit.ReplaceComponent->UnitSize()) / 2.0f;
    std::vector<Picking::Hit> hits;
    const auto isCovered = [&](Vec2 step) {
        Picking::Get().At(VectorExtension::toWorldDimension(middle + step * reach), Layers::Mask(Layers::Unit), hits);
        return std::ranges::any_of(hits, [&](const Picking::Hit& hit) {
            const auto* other = hit.object->Get<UnitBase>();  // null for walkers, who move on
            return other && other != &unit;
        });
    };
    constexpr float Steps[] = {0, -1, 1, -0.5f, 0.5f};
    return std::ranges::none_of(Steps, [&](float x) {
        return std::ranges::any_of(Steps, [&](float y) { return isCovered({x, y}); });
    });
}

bool IsSteadyFinger() {
    return !RaycastSystem::Instance().IsDrag();
}
/// Removes the arrow with which a search led the player to a building, as it would stay when the building is collected
/// or carried away.
void EndSearch() {
    if (!PlayState::IsTutorialActive()) WorldArrowService::Reset();
}
bool IsShortPress() {
    const Touch* finger = InteractionSystem::Input().First();
    return !finger || finger->Seconds() <= PickUpManager::ClickTime;
}

}  // namespace

UnitBase* PickUpManager::ActiveUnitBase() {
    return Instance()._activeUnitBase.Get();
}
bool PickUpManager::IsPlacing() {
    const UnitBase* unit = ActiveUnitBase();
    return unit && unit->ReplaceComponent && unit->ReplaceComponent->IsPicked;
}
bool PickUpManager::IsReplaceMode() {
    return Rearranging::IsOn();
}
bool PickUpManager::IsCanBeConfirmed() {
    return IsPlacing() && ActiveUnitBase()->ReplaceComponent->IsCanBePlaced;
}

void PickUpManager::SetActiveUnit(UnitBase* unit) {
    if (_activeUnitBase.Get() == unit) return;
    _activeUnitBase = unit;
    _translation.SetUnit(unit);
}

// ---- a press

void PickUpManager::SetUpClickedUnit(Object* mouseDownedObject) {
    _pressDownedGo = mouseDownedObject;
    if (!IsPlacing()) SetActiveUnit(mouseDownedObject ? mouseDownedObject->Get<UnitBase>() : nullptr);
}

bool PickUpManager::IsPressOnActiveUnit() const {
    return _activeUnitBase && _pressDownedGo.Get() == &_activeUnitBase->GetObject();
}

void PickUpManager::MouseDown() {
    _fillingEnumerator.Stop();
    _isPressed = true;
    if (!_activeUnitBase) return;
    if (_activeUnitBase->ReplaceComponent) _translation.StartDrag(InteractionSystem::Input().Position());
    _pressedCell = RelevantGridPosVector2();
    if (!IsPlacing()) {
        if (!IsReplaceMode() && !PlayState::IsTutorialActive() &&
            PickUpValidationService::IsCanBePicked(*_activeUnitBase))
            _fillingEnumerator = Start(Hold());
        return;
    }
    PlacementWindows::HideButtons();
    if (!IsPressOnActiveUnit()) return;
    IReplace& place = *_activeUnitBase->ReplaceComponent;
    if (!place.IsElevated && !PlanViewController::IsSchemeActive()) _elevate.LiftUnit();
    place.IsCanBeLifted = true;
    CheckUnitSquare();
    InteractionSystem::CameraControl().SetMovementType(CameraMovementType::Boundary);
}

/// Lifts the unit after a long press, but not by a finger that has moved the view, even if it rests again.
Routine PickUpManager::Hold() {
    for (bool hasRing = false; IsFillingValid(); co_await NextFrame()) {
        const Touch& finger = *InteractionSystem::Input().First();
        if (finger.RestSeconds() >= DelayTime + LiftTime) {
            _translation.StartDrag(finger.RestPlace);  // the finger may have gone on since, and the unit follows
            PickUnit(UnitCreationType::Default);
            co_return;
        }
        if (!IsSteadyFinger()) break;
        if (finger.RestSeconds() >= DelayTime && !std::exchange(hasRing, true))
            PlacementWindows::ShowRing(*_activeUnitBase);
    }
    PlacementWindows::HideRing();
}

bool PickUpManager::IsFillingValid() const {
    return _activeUnitBase && Input::Get().Touches().size() == 1 && !RaycastSystem::Instance().IsLocked();
}

void PickUpManager::OnUpdate() {
    if (!_isPressed || !_activeUnitBase || !_activeUnitBase->ReplaceComponent) return;
    const bool isCarried = _activeUnitBase->ReplaceComponent->IsCanBeLifted && IsPressOnActiveUnit();
    if (!isCarried || !InteractionSystem::Input().IsPressed() || RaycastSystem::Instance().IsLocked()) return;
    InteractionSystem::CameraControl().SetMovementType(CameraMovementType::Boundary);
    if (_translation.MoveUnitByDrag()) CheckUnitSquare();
}

void PickUpManager::MouseUp() {
    EndPress();
    if (IsShortPress() && IsSteadyFinger()) PlacementWindows::HideConfirmationUnlessFor(_activeUnitBase.Get());
    if (_activeUnitBase) TryClick();
    SetDown();
}

void PickUpManager::MouseCancel(bool isTakenAway) {
    if (isTakenAway && IsPlacing() && IsPressOnActiveUnit()) MoveTo(_pressedCell);
    EndPress();
    SetDown();
}

void PickUpManager::EndPress() {
    _fillingEnumerator.Stop();
    _isPressed = false;
    EndEdgeScrolling();
    if (!_activeUnitBase || Rearranging::Current() == Rearranging::Stage::EditMode) return;
    PlacementWindows::HideRing();
    // Show the building's bubble again, which the ring of the long press has hidden.
    if (_activeUnitBase->NotificationComponent && !PlayState::IsVisitingFriend())
        _activeUnitBase->NotificationComponent->SetActivity(!IsReplaceMode());
}

/// Called when no finger holds the active unit any more: one that is being placed rests among its buttons, any other is
/// forgotten.
void PickUpManager::SetDown() {
    if (!IsPlacing()) return SetActiveUnit(nullptr);
    IReplace& place = *_activeUnitBase->ReplaceComponent;
    place.IsCanBeLifted = false;
    CheckUnitSquare();
    SetActivePickUp();
}

// ---- a tap

void PickUpManager::TryClick() {
    UnitBase& unit = *_activeUnitBase;
    const bool isHeld = !IsShortPress() && unit.ReplaceComponent;  // land cannot be lifted, so a long press opens it
    if (isHeld || !IsSteadyFinger()) return;
    if (Rearranging::Current() == Rearranging::Stage::EditMode) {
        WorldRaycastBlocker::CountObeyedTap();
        if (PickUpValidationService::IsCanBePicked(unit)) PickUnit(UnitCreationType::Default);
    } else if (IsPlacing()) {
        if (IsPressOnActiveUnit() || unit.Class() == UnitClass::InfrastructureUnits) return;
        if (!std::exchange(_isClickOnSetUnitAsAlreadyPicked, false)) _translation.MoveUnitToHitPosition();
    } else if (unit.ReplaceComponent && unit.ReplaceComponent->OnUndiscoveredTerritory()) {
        RewardService::PlacePopUpTextOnPos(0, PointerHelper::LoadLocale("flash:1502985723490"),
                                           unit.GetObject().WorldPosition());
    } else {
        OpenActiveUnit();
    }
}

void PickUpManager::OpenActiveUnit() {
    EndSearch();
    try {
        _activeUnitBase->MouseUp();
    } catch (const std::exception& e) {
        DebugLogger::Error(this, e.what(), LogColor::Red);
    }
}

// ---- a placement begins

void PickUpManager::PickFromMap(UnitBase& unit) {
    SetActiveUnit(&unit);
    PickUnit(UnitCreationType::Default);
    SetDown();
}

void PickUpManager::SetUnitAsAlreadyPicked(UnitBase* unitBase, UnitCreationType type) {
    if (!unitBase) return;
    if (IsPlacing()) PickUpActionService::TakeBack();  // the stock can open over a placement, and offer another unit
    _fillingEnumerator.Stop();
    _isPressed = false;
    _isClickOnSetUnitAsAlreadyPicked = true;
    SetActiveUnit(unitBase);
    PickUnit(type);
    InteractionSystem::CameraControl().SetMovementType(CameraMovementType::Default);
    SetDown();
    unitBase->UnitView->ChangeColor(UnitViewColorChangeState::Default);  // the unit is first seen in its own colours
}

void PickUpManager::PickOnFreeGround(UnitBase* unitBase, UnitCreationType type) {
    if (!unitBase) return;
    if (IsPlacing()) PickUpActionService::TakeBack();  // the ground under that unit counts as free, too
    UnitData& record = unitBase->UnitData;
    const Int2 start = record.Position(), size = unitBase->ReplaceComponent->UnitSize();
    // During a tutorial the unit goes to the design data's cell, even behind other buildings: the tutorial points
    // there.
    const bool isFixed = PlayState::IsTutorialActive();
    const auto find = [&](Vec2 reach) {
        return GridManager::FindFreePlace(
            start, size, [&](Int2 cell) { return (isFixed && cell == start) || IsInSight(*unitBase, cell, reach); });
    };
    constexpr float Margin = 0.5f, JustTheMiddle = 0.8f, Near = 4;
    Int2 place = find(Vec2(size) / 2.0f + Margin);
    // Between many houses, puts the unit where at least its middle is seen, rather than far away.
    if (glm::length(VectorExtension::toWorldDimension(place - start)) > Near) place = find(Vec2(JustTheMiddle));
    record.SetPosition(place);
    SetUnitAsAlreadyPicked(unitBase, type);
}

void PickUpManager::PickUnit(UnitCreationType creationType) {
    EndSearch();
    TryElevateUnit(creationType);
    SetUnitComponentState(false);
    // Stops the unit's timers, unless it is new and has no id yet: timers without a unit's id belong to the whole game.
    if (const int id = _activeUnitBase->UnitData.Id()) Timer::StopTimersByUnitId(id, true);
    Rearranging::BeginPlacement();
    PlacementWindows::Follow();
}

void PickUpManager::TryElevateUnit(UnitCreationType creationType) {
    _wasRotated = false;
    _interactionType = creationType;
    _elevate.ElevateUnit(*_activeUnitBase);
    if (creationType == UnitCreationType::Default) GridManager::FreeUpUnitSquare(*_activeUnitBase);
    MoveTo(RelevantGridPosVector2());
}

/// Switches the unit's bubble and animations off for a placement, and on again. The bubble comes back only when the
/// player no longer rearranges the city.
void PickUpManager::SetUnitComponentState(bool value) {
    const UnitBase& unit = *_activeUnitBase;
    if (unit.NotificationComponent) unit.NotificationComponent->SetActivity(value && !IsReplaceMode());
    if (unit.AnimationComponent && !PlanViewController::IsSchemeActive()) unit.AnimationComponent->SetVisibility(value);
    if (unit.CultureComponent) value ? unit.CultureComponent->Resume() : unit.CultureComponent->Pause();
}

// ---- during a placement

void PickUpManager::MoveTo(Int2 cell) {
    Instance()._translation.SetUnitPosition(cell);
    CheckUnitSquare();
}

void PickUpManager::RotateUnit() {
    if (!IsPlacing()) return;
    PickUpManager& self = Instance();
    self._wasRotated = !self._wasRotated;
    self._elevate.Rotate();
    MoveTo(RelevantGridPosVector2());  // a long unit may now reach over the edge of the grid
}

void PickUpManager::CancelPickup() {
    if (Instance()._wasRotated) RotateUnit();
}

void PickUpManager::CheckUnitSquare() {
    if (!IsPlacing()) return;
    UnitBase& unit = *ActiveUnitBase();
    const IReplace& place = *unit.ReplaceComponent;
    PickUpViewService::CheckUnitSquare(unit, RelevantGridPosVector2());
    if (place.IsCanBePlaced && place.IsElevated && !place.IsCanBeLifted) Instance()._elevate.DownUnit();
    PickUpViewService::SetUnitViewByOccupation(unit);
}

void PickUpManager::SetActivePickUp() {
    if (const UnitBase* unit = ActiveUnitBase()) PlacementWindows::ShowButtons(*unit, InteractionType());
}

// ---- the end of a placement

void PickUpManager::DropDown(bool isDenied) {
    const Int2 cell = RelevantGridPosVector2();
    Instance()._elevate.DropDown(isDenied || cell == Int2(0), cell);
}

void PickUpManager::ResetByDefault() {
    PickUpManager& self = Instance();
    if (self._activeUnitBase && !self._activeUnitBase->Root().IsDestroyed()) self.SetUnitComponentState(true);
    self.SetActiveUnit(nullptr);
    self._interactionType = UnitCreationType::Default;
    self._wasRotated = self._isClickOnSetUnitAsAlreadyPicked = false;
    EndEdgeScrolling();
}
