#pragma once
#include <functional>
#include <vector>

#include "engine/core/geometry.h"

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
/// The known ones among the kinds, each followed by its related kinds.
Sids WithRelatedKinds(const Sids& kinds);
/// What has to be opened next on the way to a building. Null when it stands on open land.
const UnitBase* LandToOpenFirst(const UnitBase& building);

// ---- showing
void FlyTo(Vec2 place, std::function<void()> arrived);
/// The camera flies there, and an arrow stands over it.
void PointOnUnit(UnitBase& unit);
bool PointOnFirst(const std::vector<UnitBase*>& units);
void OpenStockWindowOnUnit(int sid);
/// At the first of the kinds of which the player has put one away.
bool OpenStockOnAnyOf(const Sids& kinds);

/// At the first of the building's recipes that is among these. One that is busy, or out of reach, is pointed at.
bool SafeOpenUnitInteractionOnCraftPanel(UnitBase& unit, const std::vector<int>& crafting);
/// The first of them, but one that holds what was made by these comes before all others.
bool OpenCraftPanelOfAny(std::vector<UnitBase*> units, const std::vector<int>& crafting);
/// Likewise; false for one that cannot be upgraded.
bool SafeOpenUnitInteractionOnUpgradePanel(UnitBase& unit);
void OpenUnitInteractionWindowOnUpgradePanel(UnitBase& unit);

/// A building of these kinds with one of the recipes: in the city, the stock, the shop, or on closed land.
bool SearchBySidProducingThisCrafts(const Sids& kinds, const std::vector<int>& recipes);

}  // namespace SearchActionHelper
