#pragma once
#include "units/unit_data.h"

class UnitBase;
struct WorldStructureDataTerritory;

/// Makes the zones of the current world. Each is a unit that covers a territory, but no cells.
namespace ZoneCreationService {

/// Makes a zone from its record. Null, with a logged line, when the world has no such territory.
UnitBase* CreateZoneUnit(UnitData record);
/// Makes a zone that is in no save yet, from the design data. Null when the design data has no such zone.
UnitBase* CreateZoneUnit(int zoneSid);
/// Clears the marks of closed land on the screen once the zones are drawn, so that what is drawn later also shows
/// there.
void StencilClearerCreation();

/// Finds a territory of the current world by the kind of its zone; null when there is none.
const WorldStructureDataTerritory* FindTerritory(int zoneSid);

}  // namespace ZoneCreationService
