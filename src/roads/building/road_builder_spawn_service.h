#pragma once
#include "engine/core/geometry.h"

class UnitBase;

/// Puts road tiles on the map and takes them off, and adapts their neighbours and the road graph.
namespace RoadBuilderSpawnService {

/// Lays a road tile that is in no save yet; null where no road can be. `roadsCount` numbers its object.
UnitBase* Spawn(int sid, Int2 position, int roadsCount);
/// Takes a road tile off the map, and with `isStored` out of the save, too.
void Remove(UnitBase& road, bool isStored);

}  // namespace RoadBuilderSpawnService
