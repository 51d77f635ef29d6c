#pragma once
#include <vector>

#include "engine/scene/routine.h"
#include "roads/graph/road_graph_pathfinder.h"

class CitizenEntityBase;

/// Finds where a citizen's wish comes true, and how the citizen gets there.
namespace CitizenWishesService {

/// A finished building of one of the kinds in `buildSids`, on open land and at a road. Null when there is none.
UnitBase* GetBuildForWish(std::vector<int> buildSids);
/// The route from the node that the citizen walks to, up to the line that passes the building; empty without a way, and
/// while the citizen is on no line. `wishPoint` becomes the place on the road in front of the building.
RoadGraphPathfinder::Route GetPathToBuild(const UnitBase& unit, const CitizenEntityBase& citizen, Vec2& wishPoint);
/// Leads the citizen the last steps along the pavement, after which they stand and face the building.
Routine GoToWish(Ref<CitizenEntityBase> citizen, Vec2 wishPoint, Vec2 building);
/// Lets the citizen walk on along the line at `wishPoint`, or else along `otherwise`, or else anywhere.
void ReturnToTraffic(CitizenEntityBase& citizen, Vec2 wishPoint, RoadCarsLine* otherwise);

}  // namespace CitizenWishesService
