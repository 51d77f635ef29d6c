/*
 * Turns the way a unit came into placement, plus the unit's own config, into the set of buttons it
 * is offered.
 */
#include "ui/build/placement/placement_mode_service.h"

#include "tutorial/tutorial_manager.h"
#include "units/unit_base.h"

PlacementModeService::Interactivity PlacementModeService::InteractivityState(UnitCreationType type,
                                                                             const UnitBase& unit) {
    if (type == UnitCreationType::FromSelect) return {.Removable = true};
    // A unit without admin data gets a default Config, so the flags below can be read without a
    // null check.
    const Config config = unit.UnitAdminData ? unit.UnitAdminData->AdminData.Config : Config();
    if (type == UnitCreationType::FromShop)
        return {.Confirmatory = true, .Rotatable = config.IsRotatable && !TutorialManager::IsTutorialActive()};
    // Resourced units may be removed whatever their config says.
    return {.Confirmatory = true,
            .Cumulative = config.IsCanBePuttedInStock,
            .Rotatable = config.IsRotatable,
            .Removable = config.IsRemovable || unit.Class() == UnitClass::ResourcedUnit};
}
