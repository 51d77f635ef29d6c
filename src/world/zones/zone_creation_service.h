#pragma once
#include "units/unit_data.h"

class UnitBase;
struct WorldStructureDataTerritory;

/// Makes the zones of the current world. Each is a unit that covers a territory, but no cells.
namespace ZoneCreationService {

/// Null, with a logged line, when the world has no such territory.
UnitBase* CreateZoneUnit(UnitData record);
/// One that no save knows yet, as the designers want it. Null when they know of none.
UnitBase* CreateZoneUnit(int zoneSid);
/// After the zones: what is drawn over them is no longer kept off their ground.
void StencilClearerCreation();

/// Of the current world, by the kind of its zone.
const WorldStructureDataTerritory* FindTerritory(int zoneSid);

}  // namespace ZoneCreationService
