#pragma once
#include <vector>

#include "engine/scene/routine.h"
#include "roads/graph/road_graph_pathfinder.h"

class CitizenEntityBase;

/// Finds where a citizen's wish comes true, and how the citizen gets there.
namespace CitizenWishesService {

/// A finished building of one of the kinds `buildSids`, at a road and on land that the player has opened; null when
/// there is none.
UnitBase* GetBuildForWish(std::vector<int> buildSids);
/// The route from the citizen's next node to the road that passes the building; empty when there is no way, or the
/// citizen is on no road. `wishPoint` becomes the place on the road in front of the building.
RoadGraphPathfinder::Route GetPathToBuild(const UnitBase& unit, const CitizenEntityBase& citizen, Vec2& wishPoint);
/// Leads the citizen the last steps along the pavement to the building of their wish, where they stand and face it.
Routine GoToWish(Ref<CitizenEntityBase> citizen, Vec2 wishPoint, Vec2 building);
/// Lets the citizen walk on after their wish: along the road at `wishPoint`, or else along `otherwise`, or else
/// anywhere.
void ReturnToTraffic(CitizenEntityBase& citizen, Vec2 wishPoint, RoadCarsLine* otherwise);

}  // namespace CitizenWishesService
