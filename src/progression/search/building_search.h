#pragma once
#include "progression/search/search_params.h"
#include "progression/search/ways.h"

/// Collects the ways on which a "Find" button can lead the player to buildings, and to what buildings make or pay.
namespace BuildingSearch {

using Sids = std::vector<int>;

/// Adds to `ways` how the player can get a building to the level that they need.
void AddLevels(Ways& ways, const SearchParams& goal);
/// Adds to `ways` how the player can get more helpers, happiness or room for goods, by more buildings or higher levels.
void AddGrowth(Ways& ways, const Sids& kinds, bool isOneEnough);
/// Adds to `ways` how the player can get to a building, for a goal that only needs it to stand in the city.
void AddVisits(Ways& ways, const Sids& kinds);
/// Adds to `ways` how the player can get what a building pays by itself, such as rent or the income of a shop.
void AddIncome(Ways& ways, const Sids& kinds);
/// Adds to `ways` how the player can make one of the recipes. With `isForStart`, goods that are being made, or are
/// ready, do not count. `onNotYet` is called with a building that must be upgraded or reached first.
void AddMakers(Ways& ways, const Sids& kinds, const Sids& recipes, bool isForStart,
               const std::function<void(UnitBase&)>& onNotYet = {});
/// Adds to `ways` how the player can clear away trees, rocks and the like, on open land or else on closed land: first
/// the given kinds, then those that yield the given materials.
void AddGatherings(Ways& ways, const Sids& kindsAndMaterials);

}  // namespace BuildingSearch
