#pragma once
#include "progression/search/search_params.h"
#include "progression/search/ways.h"

/// The ways to buildings, and to what they do. Each takes the kinds from the goal or names them itself.
namespace BuildingSearch {

using Sids = std::vector<int>;

/// To one that has the goal's level, or can get it.
void AddLevels(Ways& ways, const SearchParams& goal);
/// To one that gives more the more of them stand and the higher they are: helpers, happiness, room for goods.
void AddGrowth(Ways& ways, const Sids& kinds, bool isOneEnough);
/// To one that only has to stand there.
void AddVisits(Ways& ways, const Sids& kinds);
/// To one that pays by itself: rent, the income of a shop.
void AddIncome(Ways& ways, const Sids& kinds);
/// To one that makes one of the recipes. With `isForStart` it has to begin anew, and what it holds or does is in the
/// way. `onNotYet` hears of one that must be enlarged or reached first.
void AddMakers(Ways& ways, const Sids& kinds, const Sids& recipes, bool isForStart,
               const std::function<void(UnitBase&)>& onNotYet = {});
/// To trees, rocks and the like, on open land or on the next that has some. Those of the kinds come first, then
/// whatever yields the materials.
void AddGatherings(Ways& ways, const Sids& kindsAndMaterials);

}  // namespace BuildingSearch
