/*
 * Makes `PickUpManager` known to the component registry, and does nothing else.
 */
#include "placement/placement_start.h"

#include "engine/scene/component.h"
#include "placement/pick_up_manager.h"

void StartPlacement() {
    ComponentTypes::Get().Register<PickUpManager>();
}
