#pragma once
#include "engine/core/geometry.h"

class UnitBase;

/// Puts road tiles on the map and takes them off, and lets their neighbours and the graph follow.
namespace RoadBuilderSpawnService {

/// A tile that is in no save yet; null where no road can be. `roadsCount` numbers its object.
UnitBase* Spawn(int sid, Int2 position, int roadsCount);
/// With `isStored` it leaves the save, too.
void Remove(UnitBase& road, bool isStored);

}  // namespace RoadBuilderSpawnService
