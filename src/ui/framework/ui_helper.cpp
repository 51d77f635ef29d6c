/*
 * Finds positions for interface elements through the cameras: the middle of the viewport directly,
 * and a point of the city by way of the screen point at which the city's camera shows it.
 */
#include "ui/framework/ui_helper.h"

#include "interaction/interaction_system.h"
#include "ui/framework/ui_system.h"

Vec2 UiHelper::GetCenterOfScreenUiInWorldCoordinates() {
    return UISystem::UiCamera().ViewportToWorld({0.5f, 0.5f});
}

Vec2 UiHelper::WorldPositionToUiPosition(Vec2 worldPosition) {
    return UISystem::UiCamera().ScreenToWorld(InteractionSystem::CameraControl().WorldToScreenPoint(worldPosition));
}
