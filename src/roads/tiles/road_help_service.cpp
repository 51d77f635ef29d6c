/*
 * Answers questions of geometry and of tiles for the traffic on the roads and for the road tools.
 * Points come in world coordinates and are turned into grid coordinates before sides are compared,
 * because the sides follow the grid's axes. The functions keep no state of their own beyond a
 * constant table of offsets. Those that look at the map read it anew on each call, so their
 * answers hold only until the roads change.
 */
#include "roads/tiles/road_help_service.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <stdexcept>

#include "engine/scene/object.h"
#include "gamedata/world/vector_extension.h"
#include "roads/graph/road_cars_line.h"
#include "roads/tiles/road_replace.h"
#include "units/unit_base.h"
#include "world/grid_manager.h"

namespace RoadHelpService {

using VectorExtension::toGridDimension;

// ---- points and sides

const SideMap<Vec2>& NodeOffsets() {
    static const SideMap<Vec2> offsets = [] {
        SideMap<Vec2> toEdges;
        for (const Side side : AllSides) toEdges[side] = FactsOf(side).Direction * 1.5f;
        return toEdges;
    }();
    return offsets;
}

Vec2 PointFromDistanceBySide(Side side, Vec2 point, float distance) {
    return point + FactsOf(side).Direction * distance;
}

// Shifts a point sideways from the direction of travel into a lane. A distance within 0.001 of
// zero selects the default, 0.55 for Up and Right and 0.65 for Left and Down; a negative one
// shifts to the other side.
Vec2 GetRightLeftMovePoint(Side side, Vec2 point, float distOffsetParam) {
    if (side == Side::None) return point;
    const float lane = side == Side::Up || side == Side::Right ? 0.55f : 0.65f;
    const Side right = GetOppositeSide(GetTurnSide(side));
    return PointFromDistanceBySide(right, point, std::abs(distOffsetParam) > 0.001f ? distOffsetParam : lane);
}

// The longer axis in the grid decides. A tie goes to the vertical one, so a way of (3, -3) is Up,
// and two equal points give Down. The result is never None.
Side GetSideByWorldPoint(Vec2 oldPoint, Vec2 newMovePoint) {
    const Vec2 way = toGridDimension(newMovePoint) - toGridDimension(oldPoint);
    if (std::abs(way.x) > std::abs(way.y)) return way.x < 0 ? Side::Left : Side::Right;
    return way.y < 0 ? Side::Up : Side::Down;
}

Side GetOppositeSide(Side side) {
    if (side < Side::Up || side > Side::Down) throw std::invalid_argument("Not correct Side");
    return FactsOf(side).Opposite;
}

Side GetTurnSide(Side side) {
    return FactsOf(side).Turn;
}

// Cells further right or down in the grid get a higher order, and cells on the same diagonal share
// one: (3, 4) and (4, 3) both give 140.
int GetSortingOrder(Vec2 position) {
    const Int2 cell(toGridDimension(position));
    return 20 * (cell.x + cell.y);
}

Vec2 GetCenterOfTile(const RoadReplace& tile) {
    return VectorExtension::toWorldDimension(tile.Position() + 2) - Vec2(0, 0.2295f);
}

float ReplaceGridDistance(const RoadReplace& r1, const RoadReplace& r2) {
    return glm::distance(Vec2(r1.Position()), Vec2(r2.Position()));
}

// ---- cars

CarStateAnimation GetStateBySides(Side newSide, Side oldSide) {
    using enum CarStateAnimation;
    // Only one new side is tested for each old side, and anything else counts as the other turn.
    // Callers must pass a real turn: going straight on from Up to Up would give RotateUpRight.
    switch (oldSide) {
        case Side::Up:
            return newSide == Side::Left ? RotateUpLeft : RotateUpRight;
        case Side::Left:
            return newSide == Side::Up ? RotateLeftUp : RotateLeftDown;
        case Side::Right:
            return newSide == Side::Up ? RotateRightUp : RotateRightDown;
        case Side::Down:
            return newSide == Side::Left ? RotateDownLeft : RotateDownRight;
        default:
            return None;
    }
}

// Moves the point where a turn is shown, by a cell's width or height depending on the turn. States
// that are no turn leave the point as it is.
Vec2 GetAnimationPoint(CarStateAnimation state, Vec2 point) {
    using enum CarStateAnimation;
    using VectorExtension::CellHeight, VectorExtension::CellWidth;
    switch (state) {
        case RotateUpRight:
            return point - Vec2(0, CellHeight * 1.2f);
        case RotateDownLeft:
            return point + Vec2(0, CellHeight * 1.2f);
        case RotateRightUp:
            return point - Vec2(0, CellHeight);
        case RotateLeftDown:
            return point + Vec2(0, CellHeight);
        case RotateDownRight:
        case RotateRightDown:
            return point - Vec2(CellWidth, 0);
        case RotateLeftUp:
        case RotateUpLeft:
            return point + Vec2(CellWidth, 0);
        default:
            return point;
    }
}

bool IsOutRotation(CarStateAnimation state) {
    using enum CarStateAnimation;
    // These are the four left turns, as seen with Up at the top of the grid; right turns and the
    // other states give false.
    return state == RotateLeftDown || state == RotateUpLeft || state == RotateDownRight || state == RotateRightUp;
}

// ---- walkers

Side GetCitizenTurnSide(Vec2 citizenPosition, Vec2 nodePosition, Side citizenMoveSide) {
    if (citizenMoveSide == Side::None) return Side::None;
    const Vec2 citizen = toGridDimension(citizenPosition), node = toGridDimension(nodePosition);
    if (citizenMoveSide == Side::Up || citizenMoveSide == Side::Down)
        return citizen.x > node.x ? Side::Right : Side::Left;
    return citizen.y < node.y ? Side::Up : Side::Down;
}

// Adds two offsets of 1.5 to the point: one towards the walker's pavement and one back against the
// direction of walking. A walker going Up on the right pavement gets a point to the right of the
// given one and short of it.
Vec2 GetCitizenMovePoint(Side citizenMoveSide, Vec2 citizenPos, Vec2 point, Vec2 nodeWeCame) {
    const Side pavement = GetCitizenTurnSide(citizenPos, nodeWeCame, citizenMoveSide);
    return point + NodeOffsets()[pavement] + NodeOffsets()[GetOppositeSide(citizenMoveSide)];
}

RoadCarsLine* GetLineCitizenMoveOverCrosses(std::span<RoadCarsLine* const> lines, const GraphNode& nodeCrosess,
                                            Vec2 citizenPos, Side citizenMoveSide) {
    const Vec2 here = nodeCrosess.WorldPosition;
    // The line on the walker's own side of the node comes first, and the one straight ahead is the
    // fallback. With None as the move side both wishes are None, which no line matches, so the
    // result is null.
    for (const Side wanted : {GetCitizenTurnSide(citizenPos, here, citizenMoveSide), citizenMoveSide})
        for (RoadCarsLine* line : lines) {
            const GraphNode* far = line->GetOppositePoint(&nodeCrosess);
            if (far && GetSideByWorldPoint(here, far->WorldPosition) == wanted) return line;
        }
    return nullptr;
}

// ---- tiles

bool IsUnitRoad(int sid) {
    const auto kind = RoadType(sid);
    return kind == RoadType::WithoutCross || kind == RoadType::WithCross || kind == RoadType::Dirty;
}

ConnectionType GetNearbyRoadSpecieType(Int2 cell) {
    return RoadReplace::GetNearbyRoadReplace(cell) ? ConnectionType::Connected : ConnectionType::Empty;
}

RoadChararacteristic CompileRoadRequirements(Int2 position) {
    RoadChararacteristic links;
    for (const Side side : AllSides)
        links.Links[side] = GetNearbyRoadSpecieType(RoadReplace::GetSidePosition(position, side));
    return links;
}

// Returns false when a road here would complete a block of two by two tiles. At each corner it
// probes the cells diagonally, sideways and vertically outside; three roads there would close the
// block. For the top left corner these lie at (-1, -1), (-1, 0) and (0, -1).
bool IsAllCornersOccupied(Int2 position) {
    const auto isRoad = [](Int2 cell) { return RoadReplace::GetNearbyRoadReplace(cell) != nullptr; };
    for (const Int2 corner : {Int2(0, 0), Int2(1, 0), Int2(1, 1), Int2(0, 1)}) {
        const Int2 cell = position + corner * (RoadReplace::TileSize - 1), out = corner * 2 - 1;
        if (isRoad(cell + out) && isRoad(cell + Int2(out.x, 0)) && isRoad(cell + Int2(0, out.y))) return false;
    }
    return true;
}

// Keeps at least one free cell between the tile and each border. On a grid 100 wide, x may run
// from 1 to 93, where the tile covers cells 93 to 98.
bool IsRoadCornersInsideGridBorders(Int2 position) {
    const Int2 end = position + RoadReplace::TileSize, grid = GridManager::Size();
    return position.x >= 1 && position.y >= 1 && end.x < grid.x && end.y < grid.y;
}

// Find serves only as a test for at least one neighbouring road. The kind doesn't matter, since
// without a crosswalk it fails only for a tile without links.
bool IsRoadCanBeConnected(Int2 position) {
    return IsRoadCornersInsideGridBorders(position) && IsAllCornersOccupied(position) &&
           RoadConfigData::Find(RoadType::Dirty, CompileRoadRequirements(position));
}

// Gives the linked side of a dead end, so "0100" is Left. Texts with no link or with several, such
// as "1001", give None.
Side GetRoadOneConnectionSide(std::string_view connectionType) {
    const auto links = RoadChararacteristic::GetRoadChararacteristicFromId(connectionType);
    for (const Side side : AllSides)
        if (links.IsLinked(side) && links.ConnectionCount() == 1) return side;
    return Side::None;
}

// Dead ends, corners, junctions and tiles without links need a node, and so does a crosswalk
// although it lies on a straight piece.
bool IsReplaceForNode(const RoadReplace& replace) {
    return !replace.Links().IsStraight() || replace.IsCrossWalk();
}

bool IsReplaceRotation(const RoadReplace& replace) {
    return IsReplaceForNode(replace) && !replace.IsCrossWalk() && replace.NeighborCount() == 2;
}

GraphNode* GetCutNode(const RoadCarsLine& line, const GraphNode& breakNode) {
    if (!breakNode.RoadTile) return nullptr;
    const Side open = GetRoadOneConnectionSide(breakNode.RoadTile->CurrentRoadConfigDataId());
    for (GraphNode* end : {line.Point1, line.Point2})
        if (GetSideByWorldPoint(breakNode.WorldPosition, end->WorldPosition) == open) return end;
    return nullptr;
}

RoadReplace* GetReplaceByWorldPosition(Vec2 position) {
    // Rounds to the nearest cell, with halves going to the even one: 2.5 becomes 2 and 3.5 becomes
    // 4.
    return RoadReplace::GetNearbyRoadReplace(Int2(glm::roundEven(toGridDimension(position))));
}

// ---- the roads round a building

namespace {

/// The cells round a building on which cars can drive, from a ring that lies one cell further out on the two lower
/// sides.
std::vector<const GridNode*> RoadCellsRound(const UnitBase& unit) {
    // The order of the cells sets the order of the roads in GetConnectedRoad. A building of 2 by 2
    // looks at eight cells, beginning with (3, 2), (-1, 2), (3, 1) and (-1, 1).
    std::vector<const GridNode*> cells;
    if (!unit.ReplaceComponent) return cells;
    const auto look = [&](int x, int y) {
        const GridNode* cell = GridManager::ReadonlyNode(unit.UnitData.Position() + Int2(x, y));
        if (cell && cell->GetRule(MoveRule::IsForCars)) cells.push_back(cell);
    };
    const Int2 size = unit.ReplaceComponent->UnitSize();
    for (int k = size.y; k >= 1; --k) {
        look(size.x + 1, k);
        look(-1, k);
    }
    for (int k = size.x; k >= 1; --k) {
        look(k, size.y + 1);
        look(k, -1);
    }
    return cells;
}

}  // namespace

bool IsUnitConnectWithRoad(const UnitBase& unit) {
    return !RoadCellsRound(unit).empty();
}

std::vector<UnitBase*> GetConnectedRoad(const UnitBase& unit) {
    std::vector<UnitBase*> roads;
    for (const GridNode* cell : RoadCellsRound(unit)) {
        UnitBase* road = cell->UnitBase.Get();
        // One road tile covers many cells, so the same road can turn up several times in the ring
        // and is kept only once.
        if (RoadReplace::Of(road) && std::ranges::find(roads, road) == roads.end()) roads.push_back(road);
    }
    return roads;
}

RoadReplace* GetCitizenRoadToBuild(const UnitBase& unit) {
    const std::vector<UnitBase*> roads = GetConnectedRoad(unit);
    const auto best = std::ranges::min_element(roads, {}, [&](const UnitBase* road) {
        const RoadReplace& tile = *RoadReplace::Of(road);
        const bool isPlain = tile.Links().IsStraight() && tile.NeighborCount() <= 2;
        // Pairs compare their first part first, and false sorts before true. A plain straight tile
        // at distance 5 therefore beats a junction at distance 2; distance decides only among
        // tiles of the same sort.
        return std::pair(!isPlain, glm::distance(road->GetObject().WorldPosition(), unit.GetObject().WorldPosition()));
    });
    return best == roads.end() ? nullptr : RoadReplace::Of(*best);
}

}  // namespace RoadHelpService
