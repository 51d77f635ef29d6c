#pragma once

class UnitBase;

/// Registers the components of units, and what drives can ask about buildings and do with them:
///
///     get units                # how many stand on the map, and the ids of those in the stock
///     get unit 57              # the records of all of a kind, wherever they are
///     do build 57 98 176       # a new one; without a place it takes the first free one
///     do put-away 12           # from the map into the stock
///     do take-out 12 98 176    # and back
///     do demolish 12
void StartUnits();

/// For operations that name a unit by its id. Throws when there is none.
UnitBase& UnitOnMap(int id);
