#pragma once
#include "economy/audio/audio_manager.h"
#include "ui/framework/windows/window.h"

/// The city's own screen, which lies under all other windows. It has no buttons yet.
// TODO: main screen: its buttons, quest bubbles and offers.
class MainInterfaceWindow : public Window<> {
public:
    bool IsNeedBlockCameraMovement() const override { return false; }
    bool IsNeedBlockCameraScale() const override { return false; }
    bool IsNeedDisableCameraComponent() const override { return false; }
    bool IsLockedMainInput() const override { return false; }
    bool IsCanBeOverriden() const override { return true; }
    bool IsShowDashboard() const override { return true; }
    void Show() override { AudioManager::ReturnToMainTheme(); }
};
