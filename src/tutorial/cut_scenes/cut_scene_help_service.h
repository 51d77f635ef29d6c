#pragma once
#include <string>

#include "roads/traffic/cars/car_entity.h"

/// Lets cut scenes clear the roads and send cars of their own over them.
namespace CutSceneHelpService {

/// A stretch of road, and the end to which a scene's cars drive on it.
struct Lane {
    Ref<RoadCarsLine> Line;
    Ref<GraphNode> Towards;
};

/// The stretch of road under a position; null where there is none.
RoadCarsLine* LineUnder(Vec2 position);
/// The lane through `position` that runs towards `side`. Throws where there is no road.
Lane LaneAt(Vec2 position, Side side);
/// Takes the cars off a stretch of road; they begin anew elsewhere.
void ClearOfCars(RoadCarsLine& line);
/// Puts a car of the kind `view` on a lane. Null when the traffic has no such kind, or the player has removed the road.
CarEntity* SpawnCar(const std::string& view, const Lane& lane, Vec2 position);
/// Makes a car that drives from `spawnPos` to the road under `targetPos`, and runs `callback` there. Null when no way
/// arrives there towards `endSide`; with `None` any way will do.
CarEntity* SpawnCarAndMoveToPos(Vec2 targetPos, Vec2 spawnPos, const std::string& view,
                                std::function<Routine()> callback, Side endSide);
/// On which side of a road that runs towards `side` a figure stands.
Side GetSideForSpawnCitizen(Side side);

}  // namespace CutSceneHelpService
