/*
 * Places one arrow on an interface element and another over a sprite in the city. Each service
 * takes its arrow from the pool at the first request, moves the same one at later requests and
 * gives it back in `Reset`. The interface arrow hangs on its target through a perch, while the
 * city arrow stores an offset and follows its target in each late update. Outside a tutorial the
 * city service also listens to the camera and resets itself when the view has moved too far.
 */
#include "ui/framework/guidance/arrows.h"

#include <glm/geometric.hpp>

#include "foundation/lifecycle/play_state.h"
#include "foundation/scene/scene_navigator.h"
#include "interaction/interaction_system.h"
#include "ui/framework/guidance/perch.h"

namespace {
struct ArrowSide {
    float degrees;
    Vec2 edge;  // from the target's middle, in parts of its size
};
// The rows must stay in the order of `ArrowTurn`, whose value is the index. `Top`, with value 2,
// gives 90 degrees and the edge (0, 0.5).
ArrowSide SideOf(ArrowTurn turn) {
    const ArrowSide sides[] = {{0, {0.5f, 0}}, {180, {-0.5f, 0}}, {90, {0, 0.5f}}, {270, {0, -0.5f}}};
    return sides[int(turn)];
}

/// The camera's size at which the arrow over the city is as large as its template, and how far the view may move before
/// the arrow leaves.
constexpr float CameraSizeOfTemplate = 10, CameraLeeway = 0.5f;
}  // namespace

// ---- the arrow in the interface

void UiArrow::SetPosition(Turn turn, RectTransform& target, bool isPlacementMode, Vec2 offset) {
    const ArrowSide side = SideOf(turn);
    _perch->SitOn(target);
    RectTransform& area = *Get<RectTransform>();
    // Anchors count from the corner and edges from the middle, hence the added half: `Right` turns
    // (0.5, 0) into (1, 0.5). Equal anchors pin the arrow to that one point.
    area.SetAnchors({side.edge + 0.5f, side.edge + 0.5f});
    area.SetAnchoredPosition(offset);
    GetObject().Layer = isPlacementMode ? Layers::MainCamera : Layers::UI;
    GetObject().SetRotation(side.degrees);
    GetObject().SetActive(true);
}

RectTransform* UiArrow::Target() const {
    return _perch->Host();
}

void UiArrow::DestroyObject() {
    _perch->Leave();
    GetObject().SetActive(false);
}

void UiArrow::Describe(Fields<UiArrow>& f) {
    f("perch", &UiArrow::_perch);
}

void UiArrowService::SetArrowOnTarget(UiArrow::Turn turn, RectTransform& target, bool isPlacement, Vec2 offset) {
    Ref<UiArrow>& arrow = Instance()._arrow;
    if (!arrow) arrow = PoolObjectsManager::GetInstance<UiArrow>(SceneNavigator::Instance().UiArrowPrefab);
    if (arrow) arrow->SetPosition(turn, target, isPlacement, offset);
}

bool UiArrowService::IsTarget(const RectTransform& target) {
    return IsShown() && Existing()->_arrow->Target() == &target;
}

void UiArrowService::Reset() {
    // The reference is emptied as the arrow goes back to the pool, so the next request takes an
    // arrow anew.
    if (Existing()) PoolObjectsManager::DestroyInstance(std::exchange(Existing()->_arrow, nullptr).Get());
}

void UiArrowService::ResetIn(const Object& window) {
    const RectTransform* target = IsShown() ? Existing()->_arrow->Target() : nullptr;
    // Climbs from the target through its parents, so a target at any depth counts, as does the
    // window itself.
    for (const Object* at = target ? &target->GetObject() : nullptr; at; at = at->Parent())
        if (at == &window) return Reset();
}

// ---- the arrow over the city

void WorldArrow::SetPosition(Turn turn, SpriteRenderer& target, Vec2 offset) {
    const ArrowSide side = SideOf(turn);
    const Rect picture = target.Bounds();
    _target = &target.GetObject();
    // Measured from the object's position, which needn't be the picture's middle. With a middle of
    // (10, 5), a size of (4, 2) and `Top`, the arrow belongs at (10, 6); for an object at (10, 4)
    // that stores (0, 2).
    _fromTarget = picture.Center() + picture.Size() * side.edge + offset - _target->WorldPosition();
    GetObject().SetRotation(side.degrees);
    GetObject().SetActive(true);
    // Sets place and size now instead of waiting for the next late update.
    OnLateUpdate();
}

void WorldArrow::OnLateUpdate() {
    if (!_target) return GetObject().SetActive(false);
    GetObject().SetPosition(_target->WorldPosition() + _fromTarget);
    // Grows with the camera's view to look equally large on the screen: a size of 20 gives a scale
    // of 2.
    GetObject().SetScale(InteractionSystem::CameraControl().OrthographicSize() / CameraSizeOfTemplate);
}

void WorldArrowService::SetArrowOnTarget(WorldArrow::Turn turn, SpriteRenderer& target, Vec2 offset) {
    WorldArrowService& self = Instance();
    if (!self._arrow)
        self._arrow = PoolObjectsManager::GetInstance<WorldArrow>(SceneNavigator::Instance().WorldArrowPrefab);
    if (!self._arrow) return;
    self._arrow->SetPosition(turn, target, offset);
    // Ends the former watch first, so that there is one subscription and the distance counts from
    // the view at this request.
    self.StopWatchingCamera();
    if (!PlayState::IsTutorialActive()) self.WatchCamera();
}

void WorldArrowService::Reset() {
    if (!Existing()) return;
    Existing()->StopWatchingCamera();
    PoolObjectsManager::DestroyInstance(std::exchange(Existing()->_arrow, nullptr).Get());
}

void WorldArrowService::WatchCamera() {
    _watchedCamera = &InteractionSystem::CameraControl();
    _cameraPositionOnStart = _watchedCamera->Position();
    // The distance is taken from the starting position, not from the last event, so small moves
    // add up.
    _watchedCamera->CameraMovement.Subscribe(this, [this](Vec2 position) {
        if (glm::distance(_cameraPositionOnStart, position) > CameraLeeway) Reset();
    });
}

void WorldArrowService::StopWatchingCamera() {
    // The exchange empties the field, so a second call does nothing.
    if (const auto camera = std::exchange(_watchedCamera, nullptr)) camera->CameraMovement.Unsubscribe(this);
}
