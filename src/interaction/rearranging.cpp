/*
 * Stores the stage, then switches notifications, grid and subscribers only when rearranging as a
 * whole begins or ends.
 */
#include "interaction/rearranging.h"

#include <utility>

#include "units/units_manager.h"
#include "world/grid_manager.h"

void Rearranging::Set(Stage stage) {
    const bool wasOn = std::exchange(Instance()._stage, stage) != Stage::None, isOn = IsOn();
    // A step from `EditMode` to `PlacementFromEditMode` stays on, so it changes only the stored
    // stage.
    if (wasOn == isOn) return;
    UnitsManager::GetByDistance.SetNotificationsActive(!isOn);
    GridManager::ChangeVisibilityOfGrid(isOn);
    OnChanged().Raise(isOn);
}
