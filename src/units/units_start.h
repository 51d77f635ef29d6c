#pragma once

class UnitBase;

/// Registers the components of units, and what scripts (`./play --drive`) can ask about buildings and do with them:
///
///     get units                # how many stand on the map, and the ids of those in the stock
///     get unit 57              # the records of all units of a kind, on the map and in the stock
///     do build 57 98 176       # places a new building; without a place on the first free one
///     do put-away 12           # moves a unit from the map into the stock
///     do take-out 12 98 176    # places a unit from the stock on the map
///     do demolish 12
void StartUnits();

/// Finds the unit with this id. Throws when there is none on the map.
UnitBase& UnitOnMap(int id);
