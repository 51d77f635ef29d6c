#pragma once
#include <vector>

class EventData;
class UnitData;

/// The records of the units of these kinds that the player can use: on open land, or put away. One that is just being
/// put away stands on the map until the frame ends, and is one all the same.
std::vector<const UnitData*> OwnedUnits(const std::vector<int>& kinds);

/// The event may have changed what `OwnedUnits` answers. "Have five benches" also means one that was a gift, and "Put
/// up your gazebo" one from the shop.
bool ChangesOwnedUnits(const EventData& event);
