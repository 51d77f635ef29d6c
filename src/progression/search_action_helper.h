#pragma once
#include <functional>
#include <vector>

#include "engine/core/geometry.h"
#include "foundation/lifecycle/same_city.h"

class UnitBase;

/// What the searches behind "Find" buttons share: finding buildings, and bringing the player to one. A `bool` from a
/// function that shows something tells whether it has shown it.
namespace SearchActionHelper {

using Sids = std::vector<int>;

// ---- finding
/// The buildings with these ids that stand in the city.
std::vector<UnitBase*> UnitsByIds(const std::vector<int>& ids);
/// The buildings of these kinds on open land, or on closed land if `isOnOpenZone` is false: kind by kind, each once.
std::vector<UnitBase*> UnitsOfKinds(const Sids& kinds, bool isOnOpenZone);
/// Whether a building of this kind and level knows one of the recipes.
bool IsMade(const Sids& recipes, int kind, int level);
Sids RecipesFor(int material);
Sids KindsThatMake(const Sids& recipes);
/// Sorts buildings by how soon they can begin something, those under construction last.
std::vector<UnitBase*> SoonestFirst(std::vector<UnitBase*> units);
/// The given kinds of buildings without the unknown ones, each followed by its related kinds.
Sids WithRelatedKinds(const Sids& kinds);
/// The land to open next on the way to a building; null when the building stands on open land.
const UnitBase* LandToOpenFirst(const UnitBase& building);

// ---- showing
void FlyTo(Vec2 place, std::function<void()> arrived);
/// Tells code that leads the player somewhere after a wait whether `FlyTo` has moved the camera since, as the player
/// may have asked for another place.
using SameDestination = StillSame<struct PlaceAskedFor>;
/// Moves the camera to a building, and puts an arrow over it.
void PointOnUnit(UnitBase& unit);
bool PointOnFirst(const std::vector<UnitBase*>& units);
/// Points at a building on closed land, or shows the land to open on the way there.
bool PointBeyondLand(UnitBase& building);
/// Shows the closed land on which a building stands, or the land to open before that.
bool OpenLandOf(const UnitBase& building);
/// Moves the camera to a tree or the like, and taps it as the player would.
bool Tap(UnitBase& resource);
void OpenStockWindowOnUnit(int sid);
/// Opens the stock at the first of these kinds of buildings that it holds.
bool OpenStockOnAnyOf(const Sids& kinds);

/// Opens a building's window at the first of its recipes that is in `crafting`. A building that is busy or out of reach
/// is only pointed at.
bool SafeOpenUnitInteractionOnCraftPanel(UnitBase& unit, const std::vector<int>& crafting);
/// Opens the window in which a building is upgraded, or points at a building that is busy or out of reach. False for
/// one that cannot be upgraded.
bool SafeOpenUnitInteractionOnUpgradePanel(UnitBase& unit);
void OpenUnitInteractionWindowOnUpgradePanel(UnitBase& unit);

}  // namespace SearchActionHelper
