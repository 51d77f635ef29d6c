/*
 * Lifts a block on the camera's movement and scaling when the window is shown; a movement type
 * other than Block is kept.
 */
#include "ui/build/placement/rearranging_window.h"

#include "interaction/interaction_system.h"

void RearrangingWindow::Show() {
    CameraControlBase& camera = InteractionSystem::CameraControl();
    if (camera.MovementType() == CameraMovementType::Block) camera.SetMovementType(CameraMovementType::Default);
    camera.SetIsScaleBlock(false);
}
