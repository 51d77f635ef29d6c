#pragma once
#include "progression/search/search_params.h"
#include "progression/search/ways.h"

/// Collects the ways on which a search can lead the player to buildings, and to what buildings make or pay.
namespace BuildingSearch {

using Sids = std::vector<int>;

/// Adds the ways to a building that has the goal's level, or can get it.
void AddLevels(Ways& ways, const SearchParams& goal);
/// Adds the ways to buildings that give more the more of them stand and the higher their levels are: helpers,
/// happiness, room for goods.
void AddGrowth(Ways& ways, const Sids& kinds, bool isOneEnough);
/// Adds the ways to a building that only has to stand in the city.
void AddVisits(Ways& ways, const Sids& kinds);
/// Adds the ways to a building that pays by itself: rent, the income of a shop.
void AddIncome(Ways& ways, const Sids& kinds);
/// Adds the ways to a building that makes one of the recipes. With `isForStart` it has to begin anew, and what it is
/// making or holds ready is in the way. `onNotYet` is called with a building that must be upgraded or reached first.
void AddMakers(Ways& ways, const Sids& kinds, const Sids& recipes, bool isForStart,
               const std::function<void(UnitBase&)>& onNotYet = {});
/// Adds the ways to trees, rocks and the like, on open land or else on closed land. Those of the given kinds come
/// first, then whatever yields the given materials.
void AddGatherings(Ways& ways, const Sids& kindsAndMaterials);

}  // namespace BuildingSearch
