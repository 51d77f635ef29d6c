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

namespace {
const std::vector<Touch>& Fingers() {
    return Input::Get().Touches();
}

/// True when all fingers on the screen only tap: players who collect with both thumbs put one down before they lift the
/// other. Even a quick pinch moves them more.
bool AreTaps() {
    const float trembling = Input::Get().NearWay / 3;
    return std::ranges::all_of(Fingers(), [trembling](const Touch& touch) {
        return touch.Seconds() <= RaycastSystem::TapTime && touch.Reach <= trembling;
    });
}
}  // namespace

bool RaycastSystem::IsRayCastEnabled() const {
    if (_isLocked || !_rayCastHandler || !PlayState::IsWorldLoaded()) return false;
    if (Fingers().size() > 1 && !AreTaps()) return false;
    return !InteractionSystem::Input().IsPointerOverUiElement();
}

void RaycastSystem::RayCasting() {
    _isGesture |= _isPressed && Fingers().size() > 1 && !AreTaps();
    if (_isPressed && HasFingerLeft()) Cancel();
    if (Fingers().empty() || !IsRayCastEnabled()) return;
    const Touch& first = Fingers().front();
    if (first.Phase == TouchPhase::Began || (first.Finger == _nextFinger && AreTaps())) Press();
    if (!_isPressed) return;
    for (const Touch& touch : Fingers())
        if (touch.Phase == TouchPhase::Began && touch.Finger != _finger) _nextFinger = touch.Finger;
    if (first.Phase == TouchPhase::Ended) return Release();
    _isDrag = glm::distance(_pressedDownPosition, first.Position) > Input::Get().NearWay;
}

/// True when the press has to be cancelled because its finger has gone: in a frame that was missed, or while another
/// finger is down, which must not go on with what the first has begun.
bool RaycastSystem::HasFingerLeft() const {
    return std::ranges::none_of(Fingers(), [&](const Touch& touch) {
        const bool isTap = touch.Phase == TouchPhase::Ended && (Fingers().size() == 1 || !_isGesture);
        return touch.Finger == _finger && (touch.Phase < TouchPhase::Ended || isTap);
    });
}

void RaycastSystem::Press() {
    if (_isPressed) Cancel();
    _isPressed = true;
    _finger = Fingers().front().Finger;
    _nextFinger = -1;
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
    const auto touch = std::ranges::find(Fingers(), _finger, &Touch::Finger);
    const bool isTakenAway = touch != Fingers().end() && touch->Phase == TouchPhase::Cancelled;
    if (_rayCastHandler) _rayCastHandler->MouseCancel(isTakenAway);
    EndPress();
}

void RaycastSystem::EndPress() {
    _onHitEvent = {};
    _isPressed = _isDrag = _isGesture = false;
}

// ---- what lies under the finger

namespace {
/// Puts the bubble whose middle is nearest to the finger first, as bubbles hang over closed land and over each other.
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

/// During a tutorial's step, drops all objects under the finger but the one that the step is about, and even that one
/// when the game is not to react to the tap.
void RaycastSystem::FilterByTutorial() {
    if (_hitResults.empty()) WorldRaycastBlocker::CheckClickForObject(nullptr);
    std::erase_if(_hitResults, [](const Picking::Hit& hit) {
        if (!WorldRaycastBlocker::CheckClickForObject(hit.object)) return true;
        WorldRaycastBlocker::ClickOnObject();
        return !WorldRaycastBlocker::IsNeedRealClick();
    });
}

namespace {
/// Where an object under the finger lies in the order of drawing; a building that is carried lies above all others. For
/// a building of several pictures its view tells the order, as no single picture does.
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

/// True when the finger is over a building that the player could move: the tap may mean it rather than the land below.
bool RaycastSystem::HasPlaceableBuilding() const {
    return std::any_of(_hitResults.begin(), _hitResults.end(), [](const Picking::Hit& hit) {
        const auto* unit = hit.object->Get<UnitBase>();
        return unit && unit->ReplaceComponent && !unit->ReplaceComponent->OnUndiscoveredTerritory() &&
               unit->Class() != UnitClass::BridgeUnit;
    });
}
