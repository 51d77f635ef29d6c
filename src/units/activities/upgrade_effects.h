#pragma once
#include "units/unit_activity.h"

/// Gives the city what a unit's new level brings, by the type of the upgrade: workers, room, happiness, open land. The
/// unit must have the new level already. The call may replace the unit's activities, even the calling one.
void ApplyUpgradeEffects(ActivityType type, UnitBase& unit);
