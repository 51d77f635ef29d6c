#pragma once
#include "units/unit_data.h"

class UnitBase;
struct WorldStructureDataTerritory;

/// Makes the zones of the current world, the pieces of land that the player opens. Each is a unit that covers a
/// territory, but takes no cells of the grid.
namespace ZoneCreationService {

/// Makes a zone from its record. Null, with a logged line, when the world has no such territory.
UnitBase* CreateZoneUnit(UnitData record);
/// Makes a zone that is in no save yet, from the design data; null when it has no such zone.
UnitBase* CreateZoneUnit(int zoneSid);
/// Adds an object that clears the stencil marks of closed land once the zones are drawn, so that what is drawn later is
/// not left out there.
void StencilClearerCreation();

/// Finds a territory of the current world by the kind of its zone; null when there is none.
const WorldStructureDataTerritory* FindTerritory(int zoneSid);

}  // namespace ZoneCreationService
