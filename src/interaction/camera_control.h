#pragma once
#include "engine/render/camera.h"

/// What the player may do with the view: pan, only scroll at the edges while he drags a building, or neither.
enum class CameraMovementType { Default, Boundary, Block };

/// Control of one camera over a map. Windows block it and switch it off; it does not move yet.
class CameraControlBase {
public:
    explicit CameraControlBase(Camera* camera) : _camera(camera) {}

    CameraMovementType MovementType = CameraMovementType::Default;
    bool IsScaleBlock = false;

    /// After a world has been loaded: takes its bounds.
    void Initialize() {}
    void SetActive(bool isActive) {
        if (_camera) _camera->SetEnabled(isActive);
    }

    Camera* GetCamera() const { return _camera.Get(); }

    /// Pixels from the lower left corner.
    Vec2 WorldToScreenPoint(Vec2 point) const { return _camera ? _camera->WorldToScreen(point) : Vec2(0); }

private:
    Ref<Camera> _camera;
};
