#pragma once
#include "ui/framework/windows/window.h"

/// What lies over a friend's city in place of the player's own buttons. It is empty yet.
// TODO: visits to friends: the friend's name, the help left and the way home.
class GuestFriendWindow : public Window<> {
public:
    bool IsNeedBlockCameraMovement() const override { return false; }
    bool IsNeedBlockCameraScale() const override { return false; }
    bool IsNeedDisableCameraComponent() const override { return false; }
    bool IsLockedMainInput() const override { return false; }
    bool IsCanBeOverriden() const override { return true; }
};
