#include "activities/transition_map_controller.h"

#include "ui/facilities/facility_windows.h"
#include "ui/framework/windows/window_manager.h"

void TransitionMapController::ActivateMap(WorldName, TransitionMapMode mode) {
    if (mode == TransitionMapMode::DeliveryMode) WindowManager::AddQueue<PortMapWindow>(WindowPriority::High);
}
