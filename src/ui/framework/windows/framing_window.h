#pragma once
#include "ui/framework/windows/window.h"

/// Base of the windows that only frame the city or the travel map, where the player goes on playing: camera and taps
/// stay free.
template <class TParams = IWindowParams>
class FramingWindow : public Window<TParams> {
public:
    bool IsNeedBlockCameraMovement() const override { return false; }
    bool IsNeedBlockCameraScale() const override { return false; }
    bool IsNeedDisableCameraComponent() const override { return false; }
    bool IsLockedMainInput() const override { return false; }
};
