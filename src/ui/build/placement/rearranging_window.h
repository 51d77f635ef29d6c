#pragma once
#include "ui/framework/windows/window.h"

/// Base of the windows that only frame the city while the player rearranges it: camera and taps stay free.
class RearrangingWindow : public Window<> {
public:
    bool IsNeedBlockCameraMovement() const override { return false; }
    bool IsNeedBlockCameraScale() const override { return false; }
    bool IsNeedDisableCameraComponent() const override { return false; }
    bool IsLockedMainInput() const override { return false; }
    /// Frees the camera, which the window before it or over it has blocked.
    void Show() override;
};
