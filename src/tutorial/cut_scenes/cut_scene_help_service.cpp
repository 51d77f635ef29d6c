/*
 * Finds roads by position and puts a scene's own cars on them. Everything starts from `LineUnder`,
 * which turns a position into a stretch of road with two end nodes; driving in a direction means
 * driving to one of these nodes. The cars belong to the ordinary traffic manager.
 */
#include "tutorial/cut_scenes/cut_scene_help_service.h"

#include <fmt/format.h>

#include <glm/geometric.hpp>
#include <stdexcept>

#include "roads/cars_citizen_move_manager.h"
#include "roads/graph/road_cars_line.h"
#include "roads/graph/road_graph_pathfinder.h"
#include "roads/tiles/road_help_service.h"
#include "roads/traffic/cars/cars_path_system.h"

namespace CutSceneHelpService {

RoadCarsLine* LineUnder(Vec2 position) {
    if (const RoadReplace* tile = RoadHelpService::GetReplaceByWorldPosition(position))
        for (RoadCarsLine* line : CarsCitizenMoveManager::Lines())
            if (line->ContainsTile(tile)) return line;
    return nullptr;
}

Lane LaneAt(Vec2 position, Side side) {
    RoadCarsLine* line = LineUnder(position);
    if (!line) throw std::runtime_error(fmt::format("there is no road under ({}, {})", position.x, position.y));
    // `side` should run along the road: whenever `Point1` does not lie on that side, `Point2` is
    // taken without a further check.
    const bool isFirst = RoadHelpService::GetSideByWorldPoint(position, line->Point1->WorldPosition) == side;
    return {line, isFirst ? line->Point1 : line->Point2};
}

void ClearOfCars(RoadCarsLine& line) {
    // Works on a copy of both lists, since reattaching takes cars off the line and would change a
    // list during the loop.
    RoadCarsLine::Cars cars = line.CarsMoveToPoint1;
    cars.insert(cars.end(), line.CarsMoveToPoint2.begin(), line.CarsMoveToPoint2.end());
    for (const Ref<CarEntity>& car : cars)
        if (car) CarsCitizenMoveManager::ReattachCar(*car);
}

CarEntity* SpawnCar(const std::string& view, const Lane& lane, Vec2 position) {
    // Either reference is empty once the player has removed that road.
    if (!lane.Line || !lane.Towards) return nullptr;
    return CarsCitizenMoveManager::TrySpawnCar(view, *lane.Line, *lane.Towards, position, false);
}

CarEntity* SpawnCarAndMoveToPos(Vec2 targetPos, Vec2 spawnPos, const std::string& view,
                                std::function<Routine()> callback, Side endSide) {
    RoadCarsLine *target = LineUnder(targetPos), *start = LineUnder(spawnPos);
    if (!target || !start) return nullptr;
    const auto distance = [spawnPos](const GraphNode* node) { return glm::distance(node->WorldPosition, spawnPos); };
    // The car first heads for the nearer end of its stretch; at equal distances that is `Point2`.
    GraphNode& node = distance(start->Point1) < distance(start->Point2) ? *start->Point1 : *start->Point2;

    const RoadGraphPathfinder::Route route = RoadGraphPathfinder::FindCarPath(node, *target->Point1, *start);
    // The direction of arrival is read from the last two nodes, so a shorter route cannot be
    // judged.
    if (route.size() < 2) return nullptr;
    const Side arrival =
        RoadHelpService::GetSideByWorldPoint(route[route.size() - 2]->WorldPosition, route.back()->WorldPosition);
    if (endSide != Side::None && arrival != endSide) return nullptr;

    CarEntity* car = CarsCitizenMoveManager::TrySpawnCar(view, *start, node, node.WorldPosition, true);
    if (!car) return nullptr;
    // The car is made at the node and only then moved to `spawnPos`, from where it drives.
    car->SetPosition(spawnPos);
    car->PathComponent = CarsPathComponent{{route.begin(), route.end()}, std::move(callback)};
    CarsCitizenMoveManager::CarsPathSystem().AddComponent(*car);
    return car;
}

// Picks a side across the road: `Left` for a road that runs up or down, `Up` for one that runs
// left or right, and `Down` for any other value.
Side GetSideForSpawnCitizen(Side side) {
    if (side == Side::Up || side == Side::Down) return Side::Left;
    return side == Side::Left || side == Side::Right ? Side::Up : Side::Down;
}

}  // namespace CutSceneHelpService
