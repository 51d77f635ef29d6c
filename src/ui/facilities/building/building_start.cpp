#include "ui/facilities/building/building_start.h"

#include "ui/facilities/building/widgets/speed_up_button.h"

void StartBuildingWindow() {
    ComponentTypes::Get().Register<SpeedUpButton>();
}
