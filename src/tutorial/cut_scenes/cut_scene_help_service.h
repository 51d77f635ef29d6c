#pragma once
#include <string>

#include "roads/traffic/cars/car_entity.h"

/// How cut scenes get at the traffic.
namespace CutSceneHelpService {

/// A stretch of road, and the end to which a scene's cars drive on it.
struct Lane {
    Ref<RoadCarsLine> Line;
    Ref<GraphNode> Towards;
};

/// Null where there is no road.
RoadCarsLine* LineUnder(Vec2 position);
/// The lane through `position` that runs towards `side`. Throws where there is no road.
Lane LaneAt(Vec2 position, Side side);
/// Its cars begin anew elsewhere.
void ClearOfCars(RoadCarsLine& line);
/// Null for a view that the traffic lacks, and when an edit has taken the lane away.
CarEntity* SpawnCar(const std::string& view, const Lane& lane, Vec2 position);
/// A car that drives from `spawnPos` to the road under `targetPos`, and runs `callback` there. Null when there is no
/// way that arrives towards `endSide`; None takes any.
CarEntity* SpawnCarAndMoveToPos(Vec2 targetPos, Vec2 spawnPos, const std::string& view,
                                std::function<Routine()> callback, Side endSide);
/// Where a figure stands beside a road that runs towards `side`.
Side GetSideForSpawnCitizen(Side side);

}  // namespace CutSceneHelpService
