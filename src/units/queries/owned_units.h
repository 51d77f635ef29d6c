#pragma once
#include <vector>

class UnitData;

/// The records of the units of these kinds that the player can use: on open land, or put away. One that is just being
/// put away stands on the map until the frame ends, and is one all the same.
std::vector<const UnitData*> OwnedUnits(const std::vector<int>& kinds);
