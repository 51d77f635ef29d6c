/*
 * Switches unit notifications off and the grid on, or the reverse, and raises `OnChanged` only
 * when the state differs.
 */
#include "placement/quiet_world.h"

#include <utility>

#include "units/units_manager.h"
#include "world/grid_manager.h"

void QuietWorld::Set(bool isQuiet) {
    UnitsManager::GetByDistance.SetNotificationsActive(!isQuiet);
    GridManager::ChangeVisibilityOfGrid(isQuiet);
    if (std::exchange(Instance()._isOn, isQuiet) != isQuiet) OnChanged().Raise(isQuiet);
}
