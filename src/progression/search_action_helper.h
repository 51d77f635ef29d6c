#pragma once
#include <functional>
#include <vector>

#include "engine/core/geometry.h"
#include "foundation/lifecycle/same_city.h"

class UnitBase;

/// What searches have in common: finding the buildings of some kinds, and bringing the player to one. What answers
/// with a truth value has acted when it says true.
namespace SearchActionHelper {

using Sids = std::vector<int>;

// ---- finding
/// Those of the ids that stand in the city.
std::vector<UnitBase*> UnitsByIds(const std::vector<int>& ids);
/// Kind by kind, each building once.
std::vector<UnitBase*> UnitsOfKinds(const Sids& kinds, bool isOnOpenZone);
/// Whether the kind knows one of the recipes when it has that level.
bool IsMade(const Sids& recipes, int kind, int level);
Sids RecipesFor(int material);
/// All kinds that know one of the recipes at some level.
Sids KindsThatMake(const Sids& recipes);
/// Those that could begin at once come first, and those under construction last.
std::vector<UnitBase*> SoonestFirst(std::vector<UnitBase*> units);
/// The known ones among the kinds, each followed by its related kinds.
Sids WithRelatedKinds(const Sids& kinds);
/// What has to be opened next on the way to a building. Null when it stands on open land.
const UnitBase* LandToOpenFirst(const UnitBase& building);

// ---- showing
void FlyTo(Vec2 place, std::function<void()> arrived);
/// Ends with each such flight. Who is to be led somewhere later may have asked for another place by then.
using SameDestination = StillSame<struct PlaceAskedFor>;
/// The camera flies there, and an arrow stands over it.
void PointOnUnit(UnitBase& unit);
bool PointOnFirst(const std::vector<UnitBase*>& units);
/// At a building on closed land, or the land that has to be opened on the way there.
bool PointBeyondLand(UnitBase& building);
/// The closed land on which it stands, or what has to be opened before that.
bool OpenLandOf(const UnitBase& building);
/// The camera flies to a tree or the like, which answers as to the player's tap.
bool Tap(UnitBase& resource);
void OpenStockWindowOnUnit(int sid);
/// At the first of the kinds of which the player has put one away.
bool OpenStockOnAnyOf(const Sids& kinds);

/// At the first of the building's recipes that is among these. One that is busy, or out of reach, is pointed at.
bool SafeOpenUnitInteractionOnCraftPanel(UnitBase& unit, const std::vector<int>& crafting);
/// Likewise; false for one that cannot be upgraded.
bool SafeOpenUnitInteractionOnUpgradePanel(UnitBase& unit);
void OpenUnitInteractionWindowOnUpgradePanel(UnitBase& unit);

}  // namespace SearchActionHelper
