#pragma once
#include "engine/core/geometry.h"
#include "engine/render/camera.h"

// The three rules that keep a camera over a map within bounds; `CameraControlBase` applies them.

/// How much of the map may be seen at once. On a wider piece of glass more of it is legible, whatever its pixels.
class ClampCameraScale {
public:
    explicit ClampCameraScale(const Camera* camera);

    /// Takes the limits from the screen as it is now.
    void SetupMobileScreenDiagonal();
    float GetClampedOrthographicSize() const { return GetClampedOrthographicSize(_camera->Size); }
    float GetClampedOrthographicSize(float targetSize) const;

    // For a screen of `DefaultWidthInInch`. Whoever changes the first two sets the limits up again.
    float MinReferance = 4, MaxReferance = 8;
    float NormalScale = 5;  // aims at buildings come no closer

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
    /// The view has another size now.
    void UpdateOrthographicSize();
    /// Where the camera should be. A view larger than the map stays at the map's lower left corner.
    Vec2 GetClampedPosition() const;
    bool IsInsideBounds() const;

private:
    Ref<Camera> _camera;
    Rect _bounds;
    Vec2 _orthographicSize{0, 0};  // half of the view
};

/// Scrolls when the player carries a building towards the edge of the screen.
class BoundaryMovementService {
public:
    /// For this frame, with a finger at that point of the screen, from (0, 0) to (1, 1).
    Vec2 GetDelta(Vec2 viewportPoint) const;
};
