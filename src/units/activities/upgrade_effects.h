#pragma once
#include "units/unit_activity.h"

/// What a new level brings besides itself, by the type of the upgrade: workers, room, happiness, open land. The unit
/// has the level already. It may get new activities here, in place of the one that calls.
void ApplyUpgradeEffects(ActivityType type, UnitBase& unit);
