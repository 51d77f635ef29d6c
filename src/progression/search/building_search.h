#pragma once
#include "progression/search/search_params.h"
#include "progression/search/ways.h"

/// Collects the ways on which a "Find" button can lead the player to buildings, and to what buildings make or pay.
namespace BuildingSearch {

using Sids = std::vector<int>;

/// Adds the ways to get a building to the goal's level.
void AddLevels(Ways& ways, const SearchParams& goal);
/// Adds the ways to more helpers, happiness or room for goods: buildings give more of these the more of them stand, and
/// the higher their levels are.
void AddGrowth(Ways& ways, const Sids& kinds, bool isOneEnough);
/// Adds the ways to a building for a goal that only needs it to stand in the city.
void AddVisits(Ways& ways, const Sids& kinds);
/// Adds the ways to what a building pays by itself, such as rent or the income of a shop.
void AddIncome(Ways& ways, const Sids& kinds);
/// Adds the ways to make one of the recipes in a building. With `isForStart` the recipe has to be started anew, and
/// what the building is making or holds ready is in the way. `onNotYet` is called with a building that must be upgraded
/// or reached first.
void AddMakers(Ways& ways, const Sids& kinds, const Sids& recipes, bool isForStart,
               const std::function<void(UnitBase&)>& onNotYet = {});
/// Adds the ways to clear away trees, rocks and the like, on open land or else on closed land. Those of the given kinds
/// come first, then whatever yields the given materials.
void AddGatherings(Ways& ways, const Sids& kindsAndMaterials);

}  // namespace BuildingSearch
