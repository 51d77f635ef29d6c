#pragma once
#include <span>
#include <string_view>
#include <vector>

#include "roads/tiles/car_state_animation.h"
#include "roads/tiles/road_config_data.h"

class CarEntity;
class CitizenEntityBase;
class GraphNode;
class RoadCarsLine;
class RoadReplace;
class UnitBase;

/// The geometry of roads, and the rules for their tiles. Distances along a side count in pairs of cells.
namespace RoadHelpService {

// ---- points and sides

/// The offsets from the middle of a tile to the middle of each edge.
const SideMap<Vec2>& NodeOffsets();
Vec2 PointFromDistanceBySide(Side side, Vec2 point, float distance);
/// Moves a point to the right, seen in the direction of `side`: onto the cars' lane, or as far as `distOffsetParam`
/// says.
Vec2 GetRightLeftMovePoint(Side side, Vec2 point, float distOffsetParam = 0);
/// The side towards which a car or walker mainly moves on the way between two points.
Side GetSideByWorldPoint(Vec2 oldPoint, Vec2 newMovePoint);
/// The opposite side. Throws for `Side::None`.
Side GetOppositeSide(Side side);
/// The side that is ahead after a quarter turn to the left.
Side GetTurnSide(Side side);
/// The order of drawing for what stands on a point of the map.
int GetSortingOrder(Vec2 position);
Vec2 GetCenterOfTile(const RoadReplace& tile);
float ReplaceGridDistance(const RoadReplace& r1, const RoadReplace& r2);

// ---- cars

CarStateAnimation GetStateBySides(Side newSide, Side oldSide);
/// The point towards which a car's curve round `point` bends.
Vec2 GetAnimationPoint(CarStateAnimation state, Vec2 point);
/// True for a car's turn to the left, which is the longer way round.
bool IsOutRotation(CarStateAnimation state);

// ---- walkers

/// The side of the road on which a walker is.
Side GetCitizenTurnSide(Vec2 citizenPosition, Vec2 nodePosition, Side citizenMoveSide);
/// The point where the pavement on the walker's side of the road meets the tile around `point`.
Vec2 GetCitizenMovePoint(Side citizenMoveSide, Vec2 citizenPos, Vec2 point, Vec2 nodeWeCame);
/// The road on which a walker goes on from a node without crossing over: round the corner, or else straight on. May be
/// null.
RoadCarsLine* GetLineCitizenMoveOverCrosses(std::span<RoadCarsLine* const> lines, const GraphNode& nodeCrosess,
                                            Vec2 citizenPos, Side citizenMoveSide);

// ---- written with the traffic, in `roads/traffic/`

void SetCarOrientation(CarEntity& car, Vec2 newMovePoint);
void SetCitizenOrientation(CitizenEntityBase& citizen, Vec2 newMovePoint, const GraphNode& nodeWeCame);
Vec2 GetCitizenMovePoint(const CitizenEntityBase& citizen, const GraphNode& point, const GraphNode& nodeWeCame);

// ---- tiles; a position is a tile's lowest cell

bool IsUnitRoad(int sid);
ConnectionType GetNearbyRoadSpecieType(Int2 cell);
/// The sides on which a road tile at `position` is, or would be, linked to other road tiles.
RoadChararacteristic CompileRoadRequirements(Int2 position);
/// False when a road tile at `position` would complete a block of 2 x 2 tiles.
bool IsAllCornersOccupied(Int2 position);
bool IsRoadCornersInsideGridBorders(Int2 position);
/// True when other roads allow a tile at `position`: it touches one of them, and completes no block of 2 x 2 tiles.
bool IsRoadCanBeConnected(Int2 position);
/// The side on which a dead end joins the road; None for a tile that is no dead end.
Side GetRoadOneConnectionSide(std::string_view connectionType);
/// True for a road tile that is not just a straight piece: a dead end, a corner, a junction or a crosswalk.
bool IsReplaceForNode(const RoadReplace& replace);
/// True when the road turns a corner on this tile.
bool IsReplaceRotation(const RoadReplace& replace);
/// The end of the road `line` that lies on the open side of the dead end `breakNode`; null when neither end does.
GraphNode* GetCutNode(const RoadCarsLine& line, const GraphNode& breakNode);
/// The road tile at a point of the world; null where there is no road.
RoadReplace* GetReplaceByWorldPosition(Vec2 position);

// ---- the roads round a building

std::vector<UnitBase*> GetConnectedRoad(const UnitBase& unit);
bool IsUnitConnectWithRoad(const UnitBase& unit);
/// The nearest straight piece of road beside a building, or else the nearest tile; null without a road.
RoadReplace* GetCitizenRoadToBuild(const UnitBase& unit);
inline RoadReplace* GetCarsRoadToBuild(const UnitBase& unit) {
    return GetCitizenRoadToBuild(unit);
}

}  // namespace RoadHelpService
