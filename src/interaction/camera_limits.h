#pragma once
#include "engine/core/geometry.h"
#include "engine/render/camera.h"

// The three rules that keep a camera over a map within bounds; `CameraControlBase` applies them.

/// Limits how much of the map is seen at once: the more, the wider the screen is in inches, since more stays legible
/// there.
class ClampCameraScale {
public:
    explicit ClampCameraScale(const Camera* camera);

    /// Works out how much of the map may be seen at once, from the screen's present width.
    void SetupMobileScreenDiagonal();
    float GetClampedOrthographicSize() const { return GetClampedOrthographicSize(_camera->Size); }
    float GetClampedOrthographicSize(float targetSize) const;

    // The smallest and largest size of the camera's view, on a screen `DefaultWidthInInch` wide. After a change, call
    // `SetupMobileScreenDiagonal`.
    float MinReferance = 4, MaxReferance = 8;
    float NormalScale = 5;  // the camera comes no closer when it aims at a building

private:
    static constexpr float DefaultWidthInInch = 5.41f;
    Ref<const Camera> _camera;
    float _minSize = 3, _maxSize = 10;
};

/// Keeps the edges of the view inside the map.
class WorldBoundsClampCameraPosition {
public:
    explicit WorldBoundsClampCameraPosition(Camera* camera) : _camera(camera) {}

    void Initialize(Vec2 min, Vec2 max, Vec2 defaultPosition);
    /// Notes the new size of the view, by which the camera is kept inside the map.
    void UpdateOrthographicSize();
    /// Where the camera should stand, to see nothing beyond the map. A view larger than the map stays at the map's
    /// lower left corner.
    Vec2 GetClampedPosition() const;
    bool IsInsideBounds() const;

private:
    Ref<Camera> _camera;
    Rect _bounds;
    Vec2 _orthographicSize{0, 0};  // half the width and height of the view
};

/// Scrolls the map when the player carries a building towards the edge of the screen.
class BoundaryMovementService {
public:
    /// How far to scroll in this frame. `viewportPoint` is the finger's place on the screen, from (0, 0) to (1, 1).
    Vec2 GetDelta(Vec2 viewportPoint) const;
};
