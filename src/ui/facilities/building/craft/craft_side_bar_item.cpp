/*
 * Shows one recipe as a card and lets the player drag it onto the building to start the craft. The
 * card holds the recipe and its callbacks; the drag component on the same object follows the
 * finger and decides whether a drop counts. A press selects, a drag moves the card and blocks the
 * camera, and its end puts the card back before the craft is started. `_draggingFinger` marks a
 * running drag, and only one card of the column can have it. When idle, a pointing finger shows
 * the drag, at once in tutorials and otherwise after a wait.
 */
#include "ui/facilities/building/craft/craft_side_bar_item.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/motion/motion.h"
#include "engine/scene/picking.h"
#include "interaction/interaction_system.h"
#include "ui/framework/guidance/finger_pointer.h"
#include "ui/framework/guidance/ui_drag_blocker.h"
#include "ui/framework/ui_helper.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/window.h"
#include "units/unit_base.h"

void CraftSideBarItem::Describe(Fields<CraftSideBarItem>& f) {
    f("amount", &CraftSideBarItem::_amount);
    f("requiredLevel", &CraftSideBarItem::_requiredLevel);
    f("icon", &CraftSideBarItem::_icon);
    f("lock", &CraftSideBarItem::_lock);
    f("selection", &CraftSideBarItem::_selection);
    f("questMarker", &CraftSideBarItem::_questMarker);
    f.Method("SelectButtonAction", &CraftSideBarItem::SelectButtonAction);
}

DragCraftSideBarItem& CraftSideBarItem::Drag() const {
    // Needs a card that has the drag component; Initialize alone copes with a card without one.
    return *Get<DragCraftSideBarItem>();
}

void CraftSideBarItem::InitializeByDefault(std::function<void()> selectionElementAction) {
    _selectionElementAction = std::move(selectionElementAction);
}

void CraftSideBarItem::Initialize(const Params& params) {
    // Stored first, since `IsLocked()` is asked throughout the rest of this method.
    _params = params;
    _icon->SetSprite(params.Icon.Get());
    _icon->SetGray(IsLocked());
    Get<Image>()->SetGray(IsLocked());
    _amount->SetText(IsLocked() ? "" : params.AmountText);
    _requiredLevel->SetText(params.RequiredLevel);
    _lock->SetActive(IsLocked());
    _questMarker->GetObject().SetActive(QuestMarkerService::CheckOnEvent(params.QuestMarkerParams));
    SetSelected(false);
    if (auto* drag = Get<DragCraftSideBarItem>()) {
        // Pooled cards may still carry a tutorial's state from their last use. It is cleared
        // before SetActive, which starts the finger's wait anew.
        drag->CleanUpTutorialState();
        drag->SetActive(!IsLocked());
    }
}

void CraftSideBarItem::CleanUp() {
    // Completed rather than cut off, so that the icon and the lock come to rest before the card is
    // used again.
    _sequencePreview.Complete();
    _sequenceLock.Complete();
    _amount->SetText("");
    _icon->SetSprite(nullptr);
    // Drops `OnStart` as well, so StartCraft does nothing on an emptied card.
    _params = {};
}

void CraftSideBarItem::SelectButtonAction() {
    // A locked card shakes its lock but is still selected, so the player can read about the
    // recipe.
    if (IsLocked()) {
        _sequenceLock.Complete();
        _sequenceLock = Motion::Play(ShakeAnchored(_lock, {11, 11}, 1, {.Vibrato = 3}));
    }
    SelectCraft();
}

void CraftSideBarItem::SelectCraft() const {
    if (_selectionElementAction) _selectionElementAction();
}

void CraftSideBarItem::StartCraft() const {
    // Calls a copy of the callback, since the panel may give this card another recipe and callback during the call.
    if (const auto start = _params.OnStart) start();
}

void CraftSideBarItem::PunchScale() {
    _sequencePreview.Complete();
    _sequencePreview = Motion::Play(::PunchScale(_icon, {0.1f, 0.1f}, 1, {.Vibrato = 2}));
}

// ---- the drag

unsigned DragCraftSideBarItem::PointerKinds() const {
    using enum PointerKind;
    return KindBit(Press) | KindBit(BeginDrag) | KindBit(Drag) | KindBit(EndDrag);
}

void DragCraftSideBarItem::OnPointer(const PointerEvent& event) {
    // Ignored while any card of the column is dragged, so a second finger cannot change the
    // selection.
    if (event.Kind == PointerKind::Press && !IsItemDragging()) {
        Card().SelectCraft();
        if (_isActive && !_isTutorialStateActive) {
            StopDragAnimation();  // stops the finger at the card that was chosen before
            StartDragAnimation(IdleSeconds);
        }
    }
    if (event.Kind == PointerKind::BeginDrag && _isActive && !IsItemDragging()) OnBeginDrag(event.Finger);
    // An empty `_draggingFinger` equals no finger, so this also ends events for a card that is not
    // dragged. A second finger on a dragged card is ignored.
    if (_draggingFinger != event.Finger) return;
    GetObject().SetWorldPosition(event.Position);
    if (event.Kind != PointerKind::EndDrag) return;
    const IWindow* window = GetObject().GetAbove<IWindow>();  // another finger may have closed the window
    const bool isGivenUp = event.IsCancelled || (window && window->IsClosing());
    // Measured before PutBack, which would move the card to where the drag began and make each
    // drop miss.
    const bool isOnBuilding = IsInDropArea();
    PutBack();
    StartDragAnimation(_isTutorialStateActive ? 0 : IdleSeconds);
    // Comes last, since starting the craft may rebuild or hide the cards. By then the card is back
    // in its place and the camera is free.
    if (!isGivenUp) OnDrop(isOnBuilding);
}

bool DragCraftSideBarItem::IsItemDragging() const {
    // Looks through all siblings, since each card knows only its own finger.
    return std::ranges::any_of(GetObject().Parent()->Children(), [](const std::unique_ptr<Object>& card) {
        const auto* drag = card->Get<DragCraftSideBarItem>();
        return drag && drag->_draggingFinger;
    });
}

void DragCraftSideBarItem::OnBeginDrag(int finger) {
    _draggingFinger = finger;
    // A position within the parent, as PutBack and the distance check in IsInDropArea need it; the
    // drag itself sets world positions.
    _startPos = GetObject().Position();
    Card().SelectCraft();
    _camera = &InteractionSystem::CameraControl();
    _camera->SetMovementType(CameraMovementType::Block);
    GetObject().SetLast();
    StopDragAnimation();
}

void DragCraftSideBarItem::OnDrop(bool isOnBuilding) {
    Card().SelectCraft();
    if (!isOnBuilding) return;
    // Counts for the tutorial only after a hit on the building; a drop elsewhere merely selects
    // the card.
    if (UiDragBlocker* blocker = UISystem::UiDragBlocker()) blocker->CountObeyedDrag();
    Card().StartCraft();
}

void DragCraftSideBarItem::PutBack() {
    _draggingFinger.reset();
    GetObject().SetPosition(_startPos);
    // Pairs with the block in OnBeginDrag. Without it the player could no longer move the camera.
    if (_camera) _camera->SetMovementType(CameraMovementType::Default);
}

bool DragCraftSideBarItem::IsInDropArea() const {
    const Vec2 place = GetObject().WorldPosition();
    // The drop area in the middle of the screen asks for no minimum distance, but it counts only
    // while the panel has switched it on.
    if (_target && _target->GetObject().IsActive() && _target->Contains(place)) return true;
    // A recipe card has to be dragged for at least its own width: the building may lie behind the cards, where the
    // shortest drag would start the recipe.
    if (!_building || glm::distance(GetObject().Position(), _startPos) < Get<RectTransform>()->Size().x) return false;
    return IsBesideBuilding(place) || IsOnBuilding(place);
}

/// True when the recipe card is dropped beside the building, within the width of the drop area: the building itself is
/// hard to hit while the camera is on its way there.
bool DragCraftSideBarItem::IsBesideBuilding(Vec2 place) const {
    const Vec2 building = UiHelper::WorldPositionToUiPosition(_building->UnitView->AimTargetPosition());
    // Shifts the drop by the way from the building to the screen's centre, as if the building
    // stood there already. With the building at (200, 0), the centre at (500, 300) and a drop at
    // (260, 40), the area is tested at (560, 340).
    return _target && _target->Contains(place - building + UiHelper::GetCenterOfScreenUiInWorldCoordinates());
}

bool DragCraftSideBarItem::IsOnBuilding(Vec2 place) const {
    const Vec2 finger = UISystem::Canvas().Canvas().ToScreen(place);
    std::vector<Picking::Hit> hits;
    Picking::Get().At(InteractionSystem::CameraControl().ScreenToWorldPoint(finger), Layers::Mask(Layers::Unit), hits);
    // Searches all hits, so another unit lying over the building does not spoil the drop.
    return std::ranges::count(hits, &_building->GetObject(), &Picking::Hit::object) > 0;
}

void DragCraftSideBarItem::OnDisable() {
    // A card hidden in mid-drag may get no end event, which would leave it out of place and the
    // camera blocked.
    if (_draggingFinger) PutBack();
}

// ---- the finger

void DragCraftSideBarItem::SetActive(bool isActive) {
    _isActive = isActive;
    // Switching off stops the wait for the finger, and `_isActive` keeps new drags from beginning.
    isActive ? StartDragAnimation(IdleSeconds) : _fingerDelayCoroutine.Stop();
}

void DragCraftSideBarItem::SetTutorialState(int fingerDelay) {
    // Set before the routine starts, because ShowFinger reads it to skip its checks.
    _isTutorialStateActive = true;
    StartDragAnimation(fingerDelay);
}

void DragCraftSideBarItem::StartDragAnimation(int delay) {
    // Keeps a single wait per card: a new start replaces the old one instead of adding a second
    // finger.
    _fingerDelayCoroutine.Stop();
    if (IsWorking()) _fingerDelayCoroutine = Start(ShowFinger(delay));
}

void DragCraftSideBarItem::StopDragAnimation() {
    FingerPointer::CleanUp();
    _fingerDelayCoroutine.Stop();
}

Routine DragCraftSideBarItem::ShowFinger(int delay) {
    co_await Seconds(delay);
    // Outside tutorials, looks again every `IdleSeconds` until this card is selected, uncovered
    // and no card is being dragged. A tutorial shows the finger straight after the delay.
    while (!_isTutorialStateActive && (!Card().IsSelected() || IsItemDragging() || IsCovered()))
        co_await Seconds(IdleSeconds);
    FingerPointer::PlayAnimationDragWithTarget(Card().Icon(), UiHelper::GetCenterOfScreenUiInWorldCoordinates(), true);
}

/// True while the buy panel or another window covers the recipe card.
bool DragCraftSideBarItem::IsCovered() const {
    const auto hits = Pointers::Get().At(UISystem::Canvas().Canvas().ToScreen(GetObject().WorldPosition()));
    // The card has to be the first hit at its own centre. No hit at all counts as covered too, so
    // the finger goes on waiting.
    return hits.empty() || hits.front() != &GetObject();
}
