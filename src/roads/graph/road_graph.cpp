#include "roads/graph/road_graph.h"

#include <algorithm>

#include "engine/core/log.h"
#include "gamedata/world/world_structure_model.h"
#include "roads/tiles/road_help_service.h"
#include "roads/tiles/road_replace.h"
#include "units/units_manager.h"
#include "world/world_manager.h"

namespace {

/// The tile to which a car can drive from `tile` on the given side. Tiles of a save made elsewhere may overlap, or
/// touch with only a part of their edges; those are not joined.
RoadReplace* JoinedTile(const RoadReplace& tile, Side side) {
    RoadReplace* next = tile.GetNeighbor(side);
    const bool isInRow = next && next->Position() == tile.Position() + FactsOf(side).Step * RoadReplace::TileSize;
    return isInRow && next->GetNeighbor(FactsOf(side).Opposite) == &tile ? next : nullptr;
}

/// True when a road tile needs a node in the graph. All other tiles are parts of the lines between nodes, unless they
/// lie alone.
bool WantsNode(const RoadReplace& tile) {
    if (tile.IsReplaceType(SpecificType::CarBridge)) return true;
    bool isAlone = true, isJoinedAsLinked = true;
    for (const Side side : AllSides) {
        const bool isJoined = JoinedTile(tile, side);
        isAlone &= !isJoined;
        isJoinedAsLinked &= isJoined == tile.Links().IsLinked(side);
    }
    return !isAlone && (RoadHelpService::IsReplaceForNode(tile) || !isJoinedAsLinked);
}

/// True when the build of the graph can start from a tile. It starts from no corner or straight piece: a closed ring,
/// which gets no lines, consists of these alone.
bool IsStartOfBuild(const RoadReplace& tile) {
    return WantsNode(tile) && (tile.Links().ConnectionCount() != 2 || tile.IsReplaceType(SpecificType::CarBridge));
}

/// The road tiles round a tile that was laid or deleted, and all tiles joined to them whose look has changed.
std::vector<RoadReplace*> ChangedTilesRound(RoadReplace& middle) {
    std::vector<RoadReplace*> tiles = middle.GetNeighborsRoad();
    for (std::size_t i = 0; i < tiles.size(); ++i) {
        tiles[i]->IsNeedRefresh = false;
        for (RoadReplace* next : tiles[i]->GetNeighborsRoad())
            if (next != &middle && std::exchange(next->IsNeedRefresh, false)) tiles.push_back(next);
    }
    return tiles;
}

}  // namespace

GraphNode* RoadGraph::NodeOn(const RoadReplace* tile) const {
    const auto found = _nodeOnTile.find(tile);
    return found == _nodeOnTile.end() ? nullptr : found->second.get();
}

RoadReplace* RoadGraph::GetReplaceById(int id) {
    return RoadReplace::Of(UnitsManager::GetSingle.ById(id));
}

// ---- nodes and lines

GraphNode& RoadGraph::CreateNodeForTitle(RoadReplace& tile) {
    std::unique_ptr<GraphNode>& node = _nodeOnTile[&tile];
    if (!node) {
        node = std::make_unique<GraphNode>(tile);
        _nodes.push_back(node.get());
    }
    return *node;
}

void RoadGraph::AddLine(GraphNode& from, GraphNode& to, std::vector<Ref<RoadReplace>> tiles) {
    RoadCarsLine* line = _ownedLines.emplace_back(std::make_unique<RoadCarsLine>(from, to, std::move(tiles))).get();
    _lines.push_back(line);
    for (GraphNode* end : {&from, &to}) {
        end->Lines.push_back(line);
        end->Neighbors.push_back(line->GetOppositePoint(end));
        RefreshLinesConnections(*end);
    }
}

void RoadGraph::RemoveLine(RoadCarsLine& line) {
    for (GraphNode* end : {line.Point1, line.Point2}) {
        std::erase(end->Lines, &line);
        std::erase(end->Neighbors, line.GetOppositePoint(end));
        RefreshLinesConnections(*end);
    }
    const auto index = std::ranges::find(_lines, &line) - _lines.begin();
    _lines.erase(_lines.begin() + index);
    _ownedLines.erase(_ownedLines.begin() + index);
}

void RoadGraph::RefreshLinesConnections(GraphNode& node) {
    for (RoadCarsLine* line : node.Lines) {
        RoadLines& others = line->Point1 == &node ? line->NeighborsLinePoint1 : line->NeighborsLinePoint2;
        others = node.Lines;
        std::erase(others, line);
    }
}

// ---- the build

void RoadGraph::Fill(GraphNode& start) {
    std::vector<std::pair<GraphNode*, Side>> openRoads;
    const auto open = [&](GraphNode& node) {
        node.RoadTile->IsNeedRefresh = false;
        for (const Side side : RoadReplace::NeighborOrder) openRoads.emplace_back(&node, side);
    };
    open(start);
    while (!openRoads.empty()) {
        const auto [from, side] = openRoads.back();
        openRoads.pop_back();
        RoadReplace* tile = JoinedTile(*from->RoadTile, side);
        if (!tile || std::ranges::any_of(from->Lines, [&](RoadCarsLine* line) { return line->ContainsTile(tile); }))
            continue;
        std::vector<Ref<RoadReplace>> tiles{from->RoadTile, tile};
        while (!WantsNode(*tile)) {  // so the road goes on straight
            tile->IsNeedRefresh = false;
            tile = JoinedTile(*tile, side);
            tiles.emplace_back(tile);
        }
        const bool isNew = !NodeOn(tile);
        GraphNode& to = CreateNodeForTitle(*tile);
        AddLine(*from, to, std::move(tiles));
        if (isNew) open(to);
    }
}

const RoadLines& RoadGraph::CreateRoadCarsLine() {
    TryCreateBridgeConnection(false);
    for (const UnitBase* unit : UnitsManager::GetRoad.All()) {
        RoadReplace& tile = *RoadReplace::Of(unit);
        if (!NodeOn(&tile) && IsStartOfBuild(tile)) Fill(CreateNodeForTitle(tile));
    }
    return _lines;
}

// ---- edits

const RoadLines& RoadGraph::RefreshLines(RoadReplace& startReplace) {
    std::vector<RoadReplace*> tiles = ChangedTilesRound(startReplace);
    tiles.push_back(&startReplace);
    DeriveAnew(tiles, nullptr);
    return _lines;
}

const RoadLines& RoadGraph::DeleteTitleFromGraph(RoadReplace& deletedReplace) {
    DeriveAnew(ChangedTilesRound(deletedReplace), &deletedReplace);
    return _lines;
}

void RoadGraph::DeriveAnew(const std::vector<RoadReplace*>& tiles, const RoadReplace* deleted) {
    // Remove the lines that no longer fit the road: those that end at a tile without a node now, or run over a tile
    // that needs one now.
    std::vector<Ref<GraphNode>> looseEnds;
    const auto clear = [&](const RoadReplace* tile) {
        for (RoadCarsLine* line : RoadLines(_lines)) {
            if (!line->ContainsTile(tile)) continue;
            looseEnds.insert(looseEnds.end(), {line->Point1, line->Point2});
            RemoveLine(*line);
        }
        std::erase(_nodes, NodeOn(tile));
        _nodeOnTile.erase(tile);
    };
    if (deleted) clear(deleted);
    for (RoadReplace* tile : tiles) {
        const bool wantsNode = WantsNode(*tile);
        if (wantsNode != bool(NodeOn(tile))) clear(tile);
        if (wantsNode) looseEnds.emplace_back(&CreateNodeForTitle(*tile));
    }
    for (const Ref<GraphNode>& node : looseEnds)
        if (node && node->RoadTile) Fill(*node);
}

// ---- the bridges

void RoadGraph::TryCreateBridgeConnection(bool isNeedCreateNode) {
    const WorldStructureDataItem* world = WorldManager::GetCurrentStructureItem();
    if (!world || !world->MapCharacteristic) return;
    RoadReplace* entry = GetReplaceById(world->MapCharacteristic->ConstRoadId);
    if (!entry) return Log::Error("Failed find const road");
    const auto side = Side(world->MapCharacteristic->RequireConnection);
    entry->ConnectToBridge(side >= Side::Up && side <= Side::Down ? side : Side::None);
    if (isNeedCreateNode) CreateNodeForTitle(*entry);
}

void RoadGraph::CheckForCitizenBridgeConnection() {
    constexpr Vec2 NearCitizenBridgePosition{28.917f, -36.7189f};
    const RoadReplace* tile = RoadHelpService::GetReplaceByWorldPosition(NearCitizenBridgePosition);
    const auto line = std::ranges::find_if(_lines, [&](RoadCarsLine* one) { return tile && one->ContainsTile(tile); });
    if (line != _lines.end())
        (*line)->Point1->NodeType = (*line)->Point2->NodeType = SpecialNodeType::BridgeCitizenNode;
}
