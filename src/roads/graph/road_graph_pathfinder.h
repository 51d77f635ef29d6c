#pragma once
#include <vector>

#include "engine/core/geometry.h"

class GraphNode;
class RoadCarsLine;
class UnitBase;

/// Finds routes from node to node of the road graph, and the road that passes a building.
namespace RoadGraphPathfinder {

/// The nodes of a route, with its start and its end; empty when there is no way. Valid until the next edit of the
/// roads.
using Route = std::vector<GraphNode*>;

/// Finds a route. Without `canReturn` the route does not begin along the first of the roads that meet at `startNode`.
Route FindPath(GraphNode& startNode, const GraphNode& endNode, bool canReturn = true);
/// Finds a route for a car that arrives at `startNode` on `currentLine`. When the car has to turn round, the route
/// names the dead end where it does so twice in a row.
Route FindCarPath(GraphNode& startNode, const GraphNode& endNode, const RoadCarsLine& currentLine);

/// Finds the road that passes a building, and sets `onRoadBuildPoint` to the point on it in front of the building.
/// Null, and logged, when no road does.
RoadCarsLine* NearToBuildRoadLineForCitizen(const UnitBase& unit, Vec2& onRoadBuildPoint);
RoadCarsLine* NearToBuildRoadLineForCars(const UnitBase& unit);

}  // namespace RoadGraphPathfinder
