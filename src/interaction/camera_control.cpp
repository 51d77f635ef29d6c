#include "interaction/camera_control.h"

#include <cmath>
#include <glm/geometric.hpp>
#include <utility>

#include "engine/input/input.h"
#include "engine/scene/object.h"
#include "engine/ui/pointers.h"
#include "foundation/debug/debug_options.h"
#include "foundation/lifecycle/play_state.h"
#include "gamedata/world/world_structure_model.h"
#include "interaction/interaction_system.h"
#include "world/world_manager.h"

CameraControlBase::CameraControlBase(Camera* camera)
    : ClampCameraScale(camera), _camera(camera), _worldBoundsClampCameraPosition(camera) {
    // After a zoom, update the size of the view before its place: the map's bounds hold for the edges of the view.
    CameraScale.Subscribe(this, [this](float) { _worldBoundsClampCameraPosition.UpdateOrthographicSize(); });
    CameraScale.Subscribe(this, [this](float) { UpdateClampedPosition(); });
    CameraMovement.Subscribe(this, [this](Vec2) { UpdateClampedPosition(); });
}

void CameraControlBase::Initialize() {
    const WorldStructureDataItem* world = WorldManager::GetCurrentStructureItem();
    const MapCharacteristic map = world ? world->MapCharacteristic.value_or(MapCharacteristic()) : MapCharacteristic();
    _worldBoundsClampCameraPosition.Initialize(map.CameraClampMin, map.CameraClampMax, map.CameraDefaultPosition);
    _worldBoundsClampCameraPosition.UpdateOrthographicSize();
}

void CameraControlBase::OnScreenChanged() {
    ClampCameraScale.SetupMobileScreenDiagonal();
    _camera->Size = ClampCameraScale.GetClampedOrthographicSize();
    OnCameraScale();
}

void CameraControlBase::UpdateClampedPosition() {
    if (!IsBoundsClampBlock) Place().SetPosition(_worldBoundsClampCameraPosition.GetClampedPosition());
}

CameraMovementType CameraControlBase::MovementType() const {
    return PlayState::IsTutorialActive() ? CameraMovementType::Block : _movementType;
}
bool CameraControlBase::IsScaleBlock() const {
    return PlayState::IsTutorialActive() || _isScaleBlock;
}

// ---- a frame

void CameraControlBase::Update() {
    BoundaryMovement();
    DefaultMovement();
    Scale();
}

void CameraControlBase::BoundaryMovement() {
    const TouchInput& input = InteractionSystem::Input();
    if (MovementType() != CameraMovementType::Boundary || !input.IsPressed() || input.IsPointerOverUiElement()) return;
    // A finger that has hardly moved has only lifted a building near the edge, so the map does not scroll.
    const Touch& touch = Input::Get().Touches().front();
    if (Pointers::WayOf(touch.Start, touch.Position) < Pointers::DragThreshold) return;
    const Vec2 finger = _camera->WorldToViewport(ScreenToWorldPoint(input.Position()));
    Place().SetPosition(Place().Position() + _boundaryMovementService.GetDelta(finger));
    OnCameraMovement();
}

void CameraControlBase::DefaultMovement() {
    const auto& touches = Input::Get().Touches();
    if (MovementType() != CameraMovementType::Default || touches.empty()) return;
    if (touches.front().Phase != TouchPhase::Moved || InteractionSystem::Input().IsPointerOverUiElement()) return;

    Vec2 current = touches[0].Position, previous = current - touches[0].Delta;
    if (touches.size() > 1) {
        current = (current + touches[1].Position) * 0.5f;
        previous = (previous + touches[1].Position - touches[1].Delta) * 0.5f;
    }
    const Vec2 shift = ScreenToWorldPoint(previous) - ScreenToWorldPoint(current);
    if (shift == Vec2(0)) return;
    Place().SetPosition(Place().Position() + shift);
    OnCameraMovement();
}

void CameraControlBase::Scale() {
    if (IsScaleBlock()) return;
    Input::Get().Touches().size() > 1 ? Pinch() : TurnWheel();
}

void CameraControlBase::Pinch() {
    constexpr float ZoomSpeed = 0.01f;
    const Touch &a = Input::Get().Touches()[0], &b = Input::Get().Touches()[1];
    const float before = glm::distance(a.Position - a.Delta, b.Position - b.Delta);
    const float now = glm::distance(a.Position, b.Position);
    ZoomAt((a.Position + b.Position) * 0.5f, (before - now) * ZoomSpeed * 0.5f * DebugOptions::Current().ZoomSpeed);
}

void CameraControlBase::TurnWheel() {
    constexpr float NotchStep = -0.5f;
    const Input& input = Input::Get();
    if (input.Wheel() == 0 || input.IsShiftHeld() || input.IsAltHeld()) return;
    if (!Pointers::Get().IsOverInterface(input.Pointer())) ZoomAt(input.Pointer(), input.Wheel() * NotchStep);
}

/// Zooms the camera so that what lies under `screenPoint` stays there.
void CameraControlBase::ZoomAt(Vec2 screenPoint, float step) {
    const Vec2 middle = ScreenToWorldPoint(screenPoint);
    const float size = ClampCameraScale.GetClampedOrthographicSize(_camera->Size + step);
    const float before = std::exchange(_camera->Size, size);
    if (std::abs(size - before) < 0.001f) return;
    Place().SetWorldPosition(Position() + (middle - Position()) * (1 - size / before));
    OnCameraScale();
}
