#pragma once
#include "foundation/scene/singletons.h"
#include "interaction/camera_control.h"

/// Stands on the object of the world's camera and gives everyone the control of it.
class InteractionSystem : public MonoSingleton<InteractionSystem> {
public:
    static CameraControlBase& CameraControl() { return Instance()._cameraMainControl; }

protected:
    void OnCreate() override { _cameraMainControl = CameraControlBase(Get<Camera>()); }

private:
    CameraControlBase _cameraMainControl{nullptr};
};
