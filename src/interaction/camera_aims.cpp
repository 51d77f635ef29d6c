#include <cmath>
#include <glm/geometric.hpp>

#include "engine/motion/tween.h"
#include "engine/scene/object.h"
#include "foundation/lifecycle/play_state.h"
#include "interaction/camera_control.h"
#include "units/unit_base.h"

namespace {
bool AreEqual(Vec2 a, Vec2 b) {
    return glm::distance(a, b) < 1e-5f;
}
bool IsNothing(Vec2 point) {
    return AreEqual(point, Vec2(0));
}
}  // namespace

// ---- aiming the camera

void CameraControlBase::AimMovement(const MovementParams& params, Sequence::Callback callback, Ease ease) {
    if (IsNothing(params.TargetPosition) || AreEqual(params.TargetPosition, _aimData.TargetPosition)) return;
    _aimData.TargetPosition = params.TargetPosition;
    if (params.IsNeedReturn) _aimData.StartPosition = Position();
    MoveToTarget(params.Duration, ease, std::move(callback));
}

void CameraControlBase::MoveToTarget(float duration, Ease ease, Sequence::Callback callback) {
    const auto arrive = [this, callback = std::move(callback)] {
        _aimData.TargetPosition = Place().Position();  // the edge of the map may have stopped the camera
        if (callback) callback();
    };
    _aimData.MoveSequence.Kill();
    _aimData.MoveSequence = Sequence().Append(MoveWorldTo(*_camera, _aimData.TargetPosition, duration).Ease(ease));
    _aimData.MoveSequence.OnUpdate([this] { OnCameraMovement(); }).OnComplete(arrive).EndWith(*this);
}

void CameraControlBase::AimSize(const SizeParams& params, Sequence::Callback callback) {
    float size = params.TargetSize;
    if (size < 0.001f) return;
    if (params.IsNeedControlWithNormalSize) {
        if (_camera->Size <= ClampCameraScale.NormalScale) return;
        size = std::max(size, ClampCameraScale.NormalScale);
    }
    if (params.IsNeedReturn)
        _aimData.StartOrthographicSize = _camera->Size = ClampCameraScale.GetClampedOrthographicSize();
    _aimData.TargetOrthographicSize = ClampCameraScale.GetClampedOrthographicSize(size);

    _aimData.SizeSequence.Kill();
    _aimData.SizeSequence =
        Sequence().Append(Change<&Camera::Size>(_camera, _aimData.TargetOrthographicSize, params.Duration));
    _aimData.SizeSequence.OnUpdate([this] { OnCameraScale(); }).EndWith(*this);
    if (callback) _aimData.SizeSequence.OnComplete(std::move(callback));
}

void CameraControlBase::AimAll(AimParams params) {
    AimMovement(params.MovementParams, std::move(params.Callback));
    AimSize(params.SizeParams);
}

void CameraControlBase::AimAll(const UnitBase* unit, Sequence::Callback callback, float duration, bool withReturn) {
    if (!unit || !unit->UnitView) return;
    ResetAim();
    const bool isSizeKept = withReturn && !PlayState::IsTutorialActive();
    AimAll({{unit->UnitView->AimTargetPosition(), duration, withReturn},
            {unit->UnitView->AimTargetSize(), duration, isSizeKept, true},
            std::move(callback)});
}

void CameraControlBase::AimMovementImmediate(Vec2 target) {
    constexpr Vec2 besideMiddle{0.94f, 0};
    Place().SetWorldPosition(target + besideMiddle);
}

void CameraControlBase::AimMovementSmooth(float duration) {
    if (!IsNothing(_aimData.TargetPosition)) MoveToTarget(duration, Ease::InOutCubic, {});
}

// ---- going back

void CameraControlBase::ResetAim() {
    _aimData.MoveSequence.Kill();
    _aimData.SizeSequence.Kill();
    _aimData.TargetPosition = Vec2(0);
    _aimData.TargetOrthographicSize = 0;
    BreakAimInProcessEvent.Raise();
}

void CameraControlBase::RestoreAimAll(float duration, Sequence::Callback callback) {
    RestoreAimMovement(duration, std::move(callback));
    RestoreAimSize(duration);
}
void CameraControlBase::RestoreAimMovement(float duration, Sequence::Callback callback) {
    AimMovement({std::exchange(_aimData.StartPosition, Vec2(0)), duration}, std::move(callback));
}
void CameraControlBase::RestoreAimSize(float duration, Sequence::Callback callback) {
    AimSize({std::exchange(_aimData.StartOrthographicSize, 0.0f), duration}, std::move(callback));
}

void CameraControlBase::RestoreWorldBounds() {
    if (_worldBoundsClampCameraPosition.IsInsideBounds()) return ResetAim();
    AimMovement({_worldBoundsClampCameraPosition.GetClampedPosition(), 0.8f}, [this] { IsBoundsClampBlock = false; });
}

// ---- the distance to the target

bool CameraControlBase::IsContainsTarget() const {
    return !IsNothing(_aimData.TargetPosition) || _aimData.TargetOrthographicSize > 0;
}
float CameraControlBase::AmountToTargetPosition() const {
    return glm::distance(Place().Position(), _aimData.TargetPosition);
}
float CameraControlBase::AmountToTargetSize() const {
    return _aimData.TargetOrthographicSize > 0 ? std::abs(_camera->Size - _aimData.TargetOrthographicSize) : 0;
}
