#pragma once
#include <vector>

class EventData;
class UnitData;

/// Finds the records of all units of these kinds that the player can use: on open land, or in the stock. A unit that is
/// just being put into the stock stands on the map until the frame ends, and is counted once.
std::vector<const UnitData*> OwnedUnits(const std::vector<int>& kinds);

/// True when the event may have changed what `OwnedUnits` returns, however the player got the unit: the goal "Have five
/// benches" also counts a bench that was a gift, and "Put up your gazebo" a gazebo from the shop.
bool ChangesOwnedUnits(const EventData& event);
