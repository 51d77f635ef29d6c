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
///     CameraControl().AimAll(*building, [] { ShowArrow(); }, 0.8f, true);      // there,
///     CameraControl().RestoreAimAll(0.5f);                                     // and back
class CameraControlBase : public Watched {
public:
    explicit CameraControlBase(Camera* camera);

    /// After a world has been loaded: takes its bounds and goes where it begins.
    void Initialize();
    /// The screen has another size.
    void OnScreenChanged();

    // ---- what the player may do; during a tutorial nothing, whatever was set
    CameraMovementType MovementType() const;
    void SetMovementType(CameraMovementType value) { _movementType = value; }
    bool IsScaleBlock() const;
    void SetIsScaleBlock(bool value) { _isScaleBlock = value; }
    bool IsBoundsClampBlock = false;  // the camera may leave the map

    // ---- once a frame, in this order
    void Update();
    void BoundaryMovement();
    void DefaultMovement();
    void Scale();

    // ---- aims. A callback is dropped when there is nothing to do: toward (0, 0), or where the camera already aims.
    struct MovementParams {
        Vec2 TargetPosition{0, 0};
        float Duration = 0;
        bool IsNeedReturn = false;  // `Restore...` leads back from there
    };
    struct SizeParams {
        float TargetSize = 0;
        float Duration = 0;
        bool IsNeedReturn = false;
        bool IsNeedControlWithNormalSize = false;  // only comes closer, and not too close
    };
    struct AimParams {
        CameraControlBase::MovementParams MovementParams;
        CameraControlBase::SizeParams SizeParams;
        Sequence::Callback Callback;
    };
    void AimMovement(const MovementParams& params, Sequence::Callback callback = {}, Ease ease = Ease::OutQuad);
    void AimSize(const SizeParams& params, Sequence::Callback callback = {});
    /// Both; the callback follows the movement.
    void AimAll(AimParams params);
    void AimAll(const UnitBase* unit, Sequence::Callback callback, float duration, bool withReturn);
    /// At once, a little to the left of the middle, and even off the map until the next movement.
    void AimMovementImmediate(Vec2 target);
    /// Back to what it aims at, which the player has pulled aside.
    void AimMovementSmooth(float duration);
    void ResetAim();
    void RestoreAimAll(float duration, Sequence::Callback callback = {});
    void RestoreAimMovement(float duration, Sequence::Callback callback = {});
    void RestoreAimSize(float duration, Sequence::Callback callback = {});
    /// Glides back onto the map.
    void RestoreWorldBounds();

    /// Stays true when it has arrived, until `ResetAim`.
    bool IsContainsTarget() const;
    float AmountToTargetPosition() const;
    float AmountToTargetSize() const;

    // ---- what happens
    Event<float> CameraScale;    // the new size
    Event<Vec2> CameraMovement;  // the new position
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
    /// What the camera was told to look at. 0 and (0, 0) mean nothing.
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
