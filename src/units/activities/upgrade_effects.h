#pragma once
#include "units/unit_activity.h"

/// Gives what a new level brings besides itself, by the type of the upgrade: workers, room, happiness, open land. The
/// unit has the new level already. It may get new activities here, in place of the one that calls this function.
void ApplyUpgradeEffects(ActivityType type, UnitBase& unit);
