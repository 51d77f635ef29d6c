#pragma once
#include <memory>

#include "foundation/scene/singletons.h"
#include "interaction/camera_control.h"
#include "interaction/touch_input.h"

class OutlineRenderer;
class Vignette;

/// Stands on the object of the world's camera. It moves the camera as the player wants, and gives everyone the fingers,
/// the control of the camera and its effects.
class InteractionSystem : public MonoSingleton<InteractionSystem> {
public:
    /// Of the camera in charge: the world's, or the travel map's while that is open.
    static CameraControlBase& CameraControl();
    /// The travel map hands over its own when it opens, and null when it closes.
    static void SetTravelMapControl(CameraControlBase* control) { Instance()._travelMapControl = control; }
    /// Whether the camera in charge can show all that it sees; asking sends for the pictures that are still to be read.
    static bool HasPictures();
    static void SetMainCameraActive(bool isActive) { Instance()._cameraMainControl->SetActive(isActive); }

    static TouchInput& Input() { return Instance()._input; }
    static ::Vignette& Vignette();
    static ::OutlineRenderer& OutlineRenderer();

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    TouchInput _input;
    std::unique_ptr<CameraControlBase> _cameraMainControl;
    Ref<CameraControlBase> _travelMapControl;
    Int2 _screenSize{0, 0};
};
