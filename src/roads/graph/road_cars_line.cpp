/*
 * Answers what the traffic asks of a line: which tiles and citizens it holds, how long it is,
 * whether another car fits, and where a lane meets a node's tile.
 */
#include "roads/graph/road_cars_line.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <stdexcept>

#include "roads/tiles/road_help_service.h"

namespace {
template <class T>
bool Holds(const std::vector<Ref<T>>& list, const T* wanted) {
    return std::ranges::any_of(list, [&](const Ref<T>& one) { return one.Get() == wanted; });
}
}  // namespace

RoadCarsLine::RoadCarsLine(GraphNode& point1, GraphNode& point2, std::vector<Ref<RoadReplace>> roadTiles)
    : Point1(&point1), Point2(&point2), RoadTiles(std::move(roadTiles)) {
    // With equal ends, `GetOppositePoint` would lead back to the same node, and the two directions
    // could not be told apart.
    if (Point1 == Point2) throw std::invalid_argument("Point1 == Point2");
}

bool RoadCarsLine::ContainsTile(const RoadReplace* tile) const {
    return Holds(RoadTiles, tile);
}

float RoadCarsLine::Length() const {
    return glm::distance(Point1->WorldPosition, Point2->WorldPosition);
}

bool RoadCarsLine::EnoughSpaceInLine(const GraphNode* nodeWeCame) const {
    constexpr float RoomOfCar = 1.4f;
    // Cars are listed by the point they drive to, so those from `Point1` are in the list for
    // `Point2`. Any node other than `Point1` counts as `Point2`.
    const Cars& cars = nodeWeCame == Point1 ? CarsMoveToPoint2 : CarsMoveToPoint1;
    // The new car is counted in: a line of length 5 with two cars needs 4.2 and has room, but with
    // three it needs 5.6 and is full.
    return Length() >= float(cars.size() + 1) * RoomOfCar;
}

bool RoadCarsLine::IsCitizenMove(const CitizenEntityBase* citizen) const {
    return Holds(CitizenMoveToPoint1, citizen) || Holds(CitizenMoveToPoint2, citizen);
}

Vec2 RoadCarsLine::SetCorrectRoadPos(Side side, Vec2 position, const GraphNode& node, bool invertOffset) {
    // A car that drives up enters a tile at its lower edge, opposite to `side`, and leaves it at
    // the upper one.
    const Side edge = invertOffset ? side : RoadHelpService::GetOppositeSide(side);
    return RoadHelpService::GetRightLeftMovePoint(side, position) + node.NodeOffsets[edge];
}
