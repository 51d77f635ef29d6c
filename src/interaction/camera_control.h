#pragma once
#include "engine/core/event.h"
#include "engine/motion/sequence.h"
#include "interaction/camera_limits.h"

class UnitBase;

/// What the player may do with the view: pan, only scroll at the edges while carrying a building, or neither.
enum class CameraMovementType { Default, Boundary, Block };

/// Control of one camera over a map: the player's fingers move it within bounds, and the game aims it at what it wants
/// to show. The one in charge is `InteractionSystem::CameraControl()`:
///
///     CameraControl().AimAll(building, [] { ShowArrow(); }, 0.8f, true);  // shows the building
///     CameraControl().RestoreAimAll(0.5f);                                // and goes back
class CameraControlBase : public Watched {
public:
    explicit CameraControlBase(Camera* camera);

    /// Called when a world has been loaded: takes the world's bounds, and moves the camera to where it begins.
    void Initialize();
    /// Called when the screen's size has changed: fits the zoom's limits to it.
    void OnScreenChanged();

    // ---- what the player may do; during a tutorial nothing, whatever was set
    CameraMovementType MovementType() const;
    void SetMovementType(CameraMovementType value) { _movementType = value; }
    bool IsScaleBlock() const;
    void SetIsScaleBlock(bool value) { _isScaleBlock = value; }
    bool IsBoundsClampBlock = false;  // true while the camera may leave the map

    // ---- once a frame, in this order
    void Update();
    void BoundaryMovement();
    void DefaultMovement();
    void Scale();

    // ---- aims. A callback is dropped when the target is (0, 0), or the camera aims there already.
    struct MovementParams {
        Vec2 TargetPosition{0, 0};
        float Duration = 0;
        bool IsNeedReturn = false;  // remembers the place before, for `RestoreAimMovement`
    };
    struct SizeParams {
        float TargetSize = 0;
        float Duration = 0;
        bool IsNeedReturn = false;
        bool IsNeedControlWithNormalSize = false;  // only zooms in, and no closer than `NormalScale`
    };
    struct AimParams {
        CameraControlBase::MovementParams MovementParams;
        CameraControlBase::SizeParams SizeParams;
        Sequence::Callback Callback;
    };
    void AimMovement(const MovementParams& params, Sequence::Callback callback = {}, Ease ease = Ease::OutQuad);
    void AimSize(const SizeParams& params, Sequence::Callback callback = {});
    /// Moves and zooms the camera; the callback runs when the movement has ended.
    void AimAll(AimParams params);
    void AimAll(const UnitBase* unit, Sequence::Callback callback, float duration, bool withReturn);
    /// Moves the camera at once, so that `target` lies a little to the left of the middle of the screen. It may stand
    /// off the map until its next movement.
    void AimMovementImmediate(Vec2 target);
    /// Glides the camera back to its target, when the player has pulled the view aside.
    void AimMovementSmooth(float duration);
    void ResetAim();
    void RestoreAimAll(float duration, Sequence::Callback callback = {});
    void RestoreAimMovement(float duration, Sequence::Callback callback = {});
    void RestoreAimSize(float duration, Sequence::Callback callback = {});
    /// Glides the camera back onto the map.
    void RestoreWorldBounds();

    /// True while the camera has a target: also when it has arrived, until `ResetAim`.
    bool IsContainsTarget() const;
    float AmountToTargetPosition() const;
    float AmountToTargetSize() const;

    // ---- what happens
    Event<float> CameraScale;    // with the camera's new size
    Event<Vec2> CameraMovement;  // with the camera's new position
    Event<> BreakAimInProcessEvent;
    void OnCameraMovement() { CameraMovement.Raise(Place().Position()); }
    void OnCameraScale() { CameraScale.Raise(_camera->Size); }

    // ---- the camera. Screen points are pixels from the lower left corner.
    Camera* GetCamera() const { return _camera.Get(); }
    void SetActive(bool isActive) { _camera->SetEnabled(isActive); }
    float OrthographicSize() const { return _camera->Size; }
    Vec2 Position() const { return Place().WorldPosition(); }
    Vec2 WorldToScreenPoint(Vec2 point) const { return _camera->WorldToScreen(point); }
    Vec2 ScreenToWorldPoint(Vec2 point) const { return _camera->ScreenToWorld(point); }

    ::ClampCameraScale ClampCameraScale;

private:
    /// What the camera was told to look at, and where it was before. A size of 0 or a position of (0, 0) means that
    /// nothing is stored.
    struct CameraAim {
        Vec2 StartPosition{0, 0}, TargetPosition{0, 0};
        float StartOrthographicSize = 0, TargetOrthographicSize = 0;
        Sequence MoveSequence, SizeSequence;
    };

    Object& Place() const { return _camera->GetObject(); }
    void UpdateClampedPosition();
    void Pinch();
    void TurnWheel();
    void ZoomAt(Vec2 screenPoint, float step);
    void MoveToTarget(float duration, Ease ease, Sequence::Callback callback);

    Ref<Camera> _camera;
    WorldBoundsClampCameraPosition _worldBoundsClampCameraPosition;
    BoundaryMovementService _boundaryMovementService;
    CameraAim _aimData;
    CameraMovementType _movementType = CameraMovementType::Default;
    bool _isScaleBlock = false;
};
