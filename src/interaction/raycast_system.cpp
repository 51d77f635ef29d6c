#include "interaction/raycast_system.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <limits>

#include "engine/input/input.h"
#include "foundation/lifecycle/play_state.h"
#include "interaction/interaction_system.h"
#include "roads/building/road_builder.h"
#include "ui/framework/guidance/world_raycast_blocker.h"
#include "ui/framework/windows/window_manager.h"
#include "units/unit_base.h"

void RaycastSystem::Initialize() {
    RaycastSystem& self = Instance();
    const auto follow = [&self](const WindowQueue* request) {
        self._isLocked = request && request->Window && request->Window->IsLockedMainInput();
    };
    WindowManager::BeforeOpenWindowEvent().Subscribe(&self, [follow](const WindowQueue& request) { follow(&request); });
    WindowManager::CloseWindowEvent().Subscribe(&self, follow);
    const auto& windows = WindowManager::OpenedWindows();
    follow(windows.empty() ? nullptr : windows.back().get());
    self.SetRaycastState(::RaycastState::PickUpManagerActive);
}

void RaycastSystem::CleanUp() {
    WindowManager::BeforeOpenWindowEvent().Unsubscribe(&Instance());
    WindowManager::CloseWindowEvent().Unsubscribe(&Instance());
}

void RaycastSystem::SetRaycastState(::RaycastState value) {
    _raycastState = value;
    _rayCastHandler = nullptr;
    for (const auto& component : GetObject().Components())
        if (auto* handler = dynamic_cast<IRayCastHandler*>(component.get()); handler && handler->ActiveIn() == value)
            _rayCastHandler = handler;
}

// ---- a press

bool RaycastSystem::IsRayCastEnabled() const {
    if (_isLocked || !_rayCastHandler || !PlayState::IsWorldLoaded() || Input::Get().Touches().size() > 1) return false;
    return !InteractionSystem::Input().IsPointerOverUiElement();
}

void RaycastSystem::RayCasting() {
    const TouchInput& input = InteractionSystem::Input();
    if (_isPressed && HasFingerLeft()) Cancel();
    _isGesture |= _isPressed && Input::Get().Touches().size() > 1;
    if (!input.IsPressed() || !IsRayCastEnabled()) return;
    if (input.IsPressedDown())
        Press();
    else if (input.IsPressedUp())
        Release();
    else if (_isPressed)
        _isDrag = glm::distance(_pressedDownPosition, input.Position()) > Input::Get().NearWay;
}

/// While nobody looked, or beside another one, which must not go on with what the first has begun.
bool RaycastSystem::HasFingerLeft() const {
    const std::vector<Touch>& touches = Input::Get().Touches();
    return std::ranges::none_of(touches, [&](const Touch& touch) {
        return touch.Finger == _finger &&
               (touch.Phase < TouchPhase::Ended || (touch.Phase == TouchPhase::Ended && touches.size() == 1));
    });
}

void RaycastSystem::Press() {
    if (_isPressed) Cancel();
    _isPressed = true;
    _finger = Input::Get().Touches().front().Finger;
    _pressedDownPosition = InteractionSystem::Input().Position();
    _rayCastHandler->SetUpClickedUnit(CastRay());
    _rayCastHandler->MouseDown();
}

void RaycastSystem::Release() {
    if (!_isPressed) return;
    _rayCastHandler->MouseUp();
    if (const auto action = std::exchange(_onHitEvent, {}); action && !IsDrag()) action();
    EndPress();
}

void RaycastSystem::Cancel() {
    const std::vector<Touch>& touches = Input::Get().Touches();
    const auto touch = std::ranges::find(touches, _finger, &Touch::Finger);
    const bool isTakenAway = touch != touches.end() && touch->Phase == TouchPhase::Cancelled;
    if (_rayCastHandler) _rayCastHandler->MouseCancel(isTakenAway);
    EndPress();
}

void RaycastSystem::EndPress() {
    _onHitEvent = {};
    _isPressed = _isDrag = _isGesture = false;
}

// ---- what lies under the finger

namespace {
/// Bubbles hang over closed land and over each other; the finger means the one whose middle is nearest.
void PutNearestBubbleFirst(std::vector<Picking::Hit>& hits, Vec2 point) {
    const auto nearest = std::ranges::min_element(hits, {}, [&](const Picking::Hit& hit) {
        return hit.object->Tag == "NotificationView" ? glm::distance(hit.collider->Bounds().Center(), point)
                                                     : std::numeric_limits<float>::max();
    });
    if (nearest != hits.end()) std::rotate(hits.begin(), nearest, nearest + 1);
}
}  // namespace

Object* RaycastSystem::CastRay() {
    constexpr unsigned mask =
        Layers::Mask(Layers::Unit) | Layers::Mask(Layers::Zones) | Layers::Mask(Layers::Highlight);
    _onHitEvent = {};
    const Vec2 finger = InteractionSystem::Input().Position();
    const Vec2 point = InteractionSystem::CameraControl().ScreenToWorldPoint(finger);
    Picking::Get().At(point, mask, _hitResults);
    PutNearestBubbleFirst(_hitResults, point);
    if (WorldRaycastBlocker::IsActive()) FilterByTutorial();
    return Choose();
}

/// Leaves what the tutorial's step is about, if the game is to react to it, too.
void RaycastSystem::FilterByTutorial() {
    if (_hitResults.empty()) WorldRaycastBlocker::CheckClickForObject(nullptr);
    std::erase_if(_hitResults, [](const Picking::Hit& hit) {
        if (!WorldRaycastBlocker::CheckClickForObject(hit.object)) return true;
        WorldRaycastBlocker::ClickOnObject();
        return !WorldRaycastBlocker::IsNeedRealClick();
    });
}

namespace {
/// What is carried lies above all others. A building of several pictures has none of its own that tells its order.
std::pair<bool, int> DrawnAt(const Picking::Hit& hit) {
    const auto* unit = hit.object->Get<UnitBase>();
    if (!unit || !unit->ReplaceComponent) return {false, hit.order};
    return {unit->ReplaceComponent->IsPicked, hit.order ? hit.order : unit->UnitView->SortingOrder()};
}
}  // namespace

Object* RaycastSystem::Choose() {
    for (const Picking::Hit& hit : _hitResults) {
        const std::string& tag = hit.object->Tag;
        if (tag == "Zone" && !HasPlaceableBuilding()) return hit.object;
        if (tag == "Citizen") {
            const Ref<ICitizenNotification> wish = hit.object->Get<ICitizenNotification>();
            _onHitEvent = [wish] {
                if (wish) wish->NotificationClick();
            };
            return nullptr;
        }
        if (tag == "NotificationView") {
            const auto* notification = hit.object->Get<IUnitNotification>();
            return notification ? notification->UnitBaseGo() : nullptr;
        }
        if (tag == "Road" && RoadBuilder::IsRoadBuilderActive()) return hit.object;
    }
    return Uppermost(_hitResults);
}

Object* RaycastSystem::Uppermost(const std::vector<Picking::Hit>& hits) {
    const auto top = std::ranges::max_element(hits, {}, DrawnAt);
    return top == hits.end() ? nullptr : top->object;
}

/// One that the player could move, and therefore may mean rather than the land under it.
bool RaycastSystem::HasPlaceableBuilding() const {
    return std::any_of(_hitResults.begin(), _hitResults.end(), [](const Picking::Hit& hit) {
        const auto* unit = hit.object->Get<UnitBase>();
        return unit && unit->ReplaceComponent && !unit->ReplaceComponent->OnUndiscoveredTerritory() &&
               unit->Class() != UnitClass::BridgeUnit;
    });
}
