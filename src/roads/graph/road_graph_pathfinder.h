#pragma once
#include <vector>

#include "engine/core/geometry.h"

class GraphNode;
class RoadCarsLine;
class UnitBase;

/// Finds routes from node to node, and where a building meets the roads.
namespace RoadGraphPathfinder {

/// With its start and its end; empty when there is no way. Good until the next edit of the graph.
using Route = std::vector<GraphNode*>;

/// Without `canReturn` it does not begin along the start's first line.
Route FindPath(GraphNode& startNode, const GraphNode& endNode, bool canReturn = true);
/// For a car that arrives at `startNode` on `currentLine`. When it has to turn round, the route names the dead end
/// where it does so twice in a row.
Route FindCarPath(GraphNode& startNode, const GraphNode& endNode, const RoadCarsLine& currentLine);

/// The line that passes the building, and the point on it in front of the building. Null, and logged, without one.
RoadCarsLine* NearToBuildRoadLineForCitizen(const UnitBase& unit, Vec2& onRoadBuildPoint);
RoadCarsLine* NearToBuildRoadLineForCars(const UnitBase& unit);

}  // namespace RoadGraphPathfinder
