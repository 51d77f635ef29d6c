#include "roads/traffic/cars/car_passage.h"

#include <algorithm>

#include "engine/core/random.h"
#include "roads/cars_citizen_move_manager.h"
#include "roads/tiles/road_help_service.h"
#include "roads/traffic/cars/cars_path_system.h"

namespace {

bool IsOnRoute(const CarEntity& car, const RoadCarsLine& line, const GraphNode& from) {
    return CarsCitizenMoveManager::CarsPathSystem().IsPathContainsNode(line.GetOppositePoint(&from), car);
}
/// True when the car's route goes on along one of `lines`. Otherwise the car is driven as if it had no route, rather
/// than block the road for ever.
bool FollowsRoute(const CarEntity& car, const RoadLines& lines, const GraphNode& from) {
    return std::ranges::any_of(lines, [&](const RoadCarsLine* line) { return IsOnRoute(car, *line, from); });
}

/// Finds a car's way through one node onto the first of the roads `lines` that has room.
std::optional<CarPassage> ThroughNode(const CarEntity& car, GraphNode& node, const RoadLines& lines) {
    const bool followsRoute = FollowsRoute(car, lines, node);
    for (RoadCarsLine* line : lines) {
        GraphNode& farEnd = *line->GetOppositePoint(&node);
        const bool isClear = line->Length() >= 2 * car.CarDistance || farEnd.IsNodeOpen();
        if (!line->EnoughSpaceInLine(&node) || !(followsRoute ? IsOnRoute(car, *line, node) : isClear)) continue;
        CarPassage passage;
        passage.Add(node, *line);
        if (lines.size() > 1 && farEnd.IsCrossWalk() && farEnd.IsNodeOpen()) passage.Beyond = &farEnd;
        return passage;
    }
    return std::nullopt;
}

/// Finds a car's way over a crosswalk and by a random exit out of the junction behind it, if all of that is free: a car
/// never stops on a crosswalk.
std::optional<CarPassage> ThroughCrossing(const CarEntity& car, GraphNode& crosswalk, RoadCarsLine& approach) {
    GraphNode& junction = *approach.GetOppositePoint(&crosswalk);
    const RoadLines& exits = approach.GetNeighborsLinesForPoint(&junction);
    const bool followsRoute = FollowsRoute(car, exits, junction);
    std::array<RoadCarsLine*, std::size(AllSides)> candidates{};
    int count = 0;
    for (RoadCarsLine* line : exits)
        if (line->EnoughSpaceInLine(&junction) &&
            (followsRoute ? IsOnRoute(car, *line, junction) : line->GetOppositePoint(&junction)->IsNodeOpen()))
            candidates.at(std::size_t(count++)) = line;
    if (count == 0 || !junction.IsNodeOpen()) return std::nullopt;

    RoadCarsLine& exit = *candidates[std::size_t(CarsCitizenMoveManager::Chance().Int(0, count))];
    GraphNode& second = *exit.GetOppositePoint(&junction);
    if (!second.IsNodeOpen()) return std::nullopt;
    CarPassage passage;
    passage.Add(crosswalk, approach);
    passage.Add(junction, exit);
    // Lead the car over the crosswalk behind the junction too, unless no road follows it, as on the entry road.
    if (const RoadLines& behind = exit.GetNeighborsLinesForPoint(&second); second.IsCrossWalk() && !behind.empty())
        passage.Add(second, *behind.front());
    else
        passage.Beyond = &second;
    if (!passage.NewLine->EnoughSpaceInLine(&second)) return std::nullopt;
    return passage;
}

}  // namespace

std::optional<CarPassage> CarPassage::Choose(const CarEntity& car) {
    GraphNode& node = *car.RotateComponent.NodeWeCame;
    if (!node.IsNodeOpen()) return std::nullopt;
    const RoadLines& lines = car.RotateComponent.NeighborLines();
    RoadCarsLine& next = *lines.front();
    const bool isCrossing =
        node.IsCrossWalk() && next.GetNeighborsLinesForPoint(next.GetOppositePoint(&node)).size() > 1;
    const int nodesLeft = CarsCitizenMoveManager::CarsPathSystem().NodesLeft(car);
    const bool endsInCrossing = nodesLeft > 0 && nodesLeft <= 3;
    return isCrossing && !endsInCrossing ? ThroughCrossing(car, node, next) : ThroughNode(car, node, lines);
}

void CarPassage::Add(GraphNode& node, RoadCarsLine& line) {
    const Vec2 farEnd = line.GetOppositePoint(&node)->WorldPosition;
    Legs.at(LegCount++) = {&node, node.WorldPosition, RoadHelpService::GetSideByWorldPoint(node.WorldPosition, farEnd)};
    NewLine = &line;
}
