#pragma once
#include <memory>

#include "foundation/scene/singletons.h"
#include "interaction/camera_control.h"
#include "interaction/touch_input.h"

class OutlineRenderer;
class Vignette;

/// A component on the object of the world's camera. Moves the camera as the player wants, and gives access to the
/// player's fingers and the camera's control and effects.
class InteractionSystem : public MonoSingleton<InteractionSystem> {
public:
    /// The control of the camera in charge: the world's, or the travel map's while that is open.
    static CameraControlBase& CameraControl();
    /// Called by the travel map: with the control of its own camera when it opens, and with null when it closes.
    static void SetTravelMapControl(CameraControlBase* control) { Instance()._travelMapControl = control; }
    /// True when all pictures that the camera in charge sees are loaded. Asking starts to load missing ones.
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
