/*
 * Gives test scripts their commands for roads. Questions gather facts from the tiles, the graph
 * and the road tool and return them as JSON, while actions drive the same RoadBuilder that holds
 * the tiles waiting to be laid or deleted. Laying takes two commands, since lay-road leaves its
 * tiles to be confirmed or cancelled, but delete-road marks and deletes in one go. Cells are given
 * as pairs of words, and a command that can't be carried out ends with an exception.
 */
#include "roads/roads_start.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/app/operations.h"
#include "roads/building/road_builder.h"
#include "roads/cars_citizen_move_manager.h"
#include "roads/graph/graph_scene.h"
#include "roads/graph/road_graph_pathfinder.h"
#include "roads/tiles/road_replace.h"
#include "units/units_manager.h"

namespace {

// Reads two words, so a command's second cell begins at word 2 and its third at word 4.
Int2 CellIn(const Words& words, std::size_t at) {
    return {words.Int(at), words.Int(at + 1)};
}
// Throws instead of returning null, so callers can use the reference without a check. SeenOfTile
// looks the tile up itself, because there a missing road is a valid answer.
RoadReplace& TileAt(Int2 cell) {
    RoadReplace* tile = RoadReplace::GetNearbyRoadReplace(cell);
    if (!tile) throw std::runtime_error("there is no road");
    return *tile;
}
GraphNode& NodeAt(Int2 cell) {
    GraphNode* node = CarsCitizenMoveManager::Graph().NodeOn(&TileAt(cell));
    if (!node) throw std::runtime_error("that tile has no node");
    return *node;
}

/// Tells test scripts of the saved road tiles, the graph, and the new tiles that wait in the road tool.
Json SeenOfRoads() {
    const Units tiles = UnitsManager::GetRoad.All();
    int junctions = 0, crosswalks = 0;
    for (const UnitBase* unit : tiles) {
        // Each comparison adds 0 or 1. A tile with three or four links counts as a junction; a
        // corner or a dead end does not.
        junctions += RoadReplace::Of(unit)->Links().ConnectionCount() >= 3;
        crosswalks += RoadReplace::Of(unit)->IsCrossWalk();
    }
    Json cost = Json::object();
    // Keys of a JSON object must be text, so the sid is converted.
    for (const auto& [sid, amount] : RoadBuilder::Service().GetCostForRoads()) cost[std::to_string(sid)] = amount;
    return {{"tiles", tiles.size()},
            {"junctions", junctions},
            {"crosswalks", crosswalks},
            {"nodes", CarsCitizenMoveManager::Graph().Nodes().size()},
            {"lines", CarsCitizenMoveManager::Lines().size()},
            {"laid", RoadBuilder::RoadToAddCount()},
            {"marked", RoadBuilder::RoadToDeleteCount()},
            {"cost", cost}};
}

Json SeenOfTile(const Words& words) {
    const RoadReplace* tile = RoadReplace::GetNearbyRoadReplace(CellIn(words, 0));
    if (!tile) return {{"picture", "none"}};
    std::string edges;
    for (const Side side : AllSides)
        if (tile->HasDirtyConnection(side)) edges += FactsOf(side).Letter;
    return {{"picture", tile->CurrentRoadConfigData().RoadSprite},
            {"id", tile->Unit().UnitData.Id()},
            {"edges", edges},
            {"node", CarsCitizenMoveManager::Graph().NodeOn(tile) != nullptr}};
}

/// Finds the route from one node to another; when a third node is named, for a car that comes from there.
Json RouteBetween(const Words& words) {
    GraphNode &start = NodeAt(CellIn(words, 0)), &end = NodeAt(CellIn(words, 2));
    RoadGraphPathfinder::Route route;
    if (words.Has(4)) {
        const GraphNode* behind = &NodeAt(CellIn(words, 4));
        // FindCarPath needs the line on which the car arrives, not just the node behind it, so the
        // two nodes must be direct neighbours on one line.
        const auto line = std::ranges::find_if(start.Lines, [&](auto* one) { return one->ContainsPoint(behind); });
        if (line == start.Lines.end()) throw std::runtime_error("no line leads from there to the start");
        route = RoadGraphPathfinder::FindCarPath(start, end, **line);
    } else {
        route = RoadGraphPathfinder::FindPath(start, end);
    }
    // Without a route the array stays empty and no error is raised. A car that must turn round
    // gives the cell of the dead end twice in a row.
    Json cells = Json::array();
    for (const GraphNode* node : route) cells.push_back({node->RoadTile->Position().x, node->RoadTile->Position().y});
    return {{"route", cells}};
}

/// Lays a road as a finger would, along letters such as "uur" for up, up and right. The tiles still have to be
/// confirmed.
void LayRoad(const Words& words) {
    RoadBuilder::SelectRoad(words.Int(0));
    RoadBuilderService& service = RoadBuilder::Service();
    service.SetUpClickedUnit(&TileAt(CellIn(words, 1)).Unit().GetObject());
    // An unset unit after the click means that the tile was not accepted as a start. The check
    // must come before the road is begun and sides are chosen.
    if (!service.MouseDownedInfrastructureUnit) throw std::runtime_error("a new road goes on only from its end");
    service.StartRoadCanBeStart();
    // Letters are checked one at a time, so a wrong one stops the loop after the sides before it
    // were chosen: "ux" has already gone up once when it throws.
    for (const char letter : words.Text(3)) {
        const auto side = std::ranges::find(AllSides, letter, [](Side one) { return FactsOf(one).Letter; });
        if (side == std::end(AllSides)) throw WrongWords("sides are u, l, r and d");
        service.ChooseSide(*side);
    }
}

}  // namespace

void StartRoads() {
    ComponentTypes::Get().Register<RoadBuilder>();

    Operations& operations = Operations::Get();
    operations.AddQuestion("roads", SeenOfRoads);
    operations.AddQuestion("road X Y", SeenOfTile);
    operations.AddQuestion("route X Y TO_X TO_Y [FROM_X FROM_Y]", RouteBetween);
    // Any word other than "on" switches the drawing off.
    operations.AddAction("road-graph on|off",
                         [](const Words& words) { GraphScene::Instance().SetDrawing(words.Text(0) == "on"); });
    operations.AddAction("lay-road SID X Y SIDES", LayRoad);
    operations.AddAction("confirm-roads", RoadBuilder::ConfirmFinal);
    operations.AddAction("cancel-roads", RoadBuilder::Cancel);
    operations.AddAction("delete-road X Y...", [](const Words& words) {
        // Tiles marked earlier must leave the pool first, or they would be deleted along with the
        // named ones.
        RoadBuilder::ClearDeletePool();
        // TileAt throws for a cell without a road, which ends the command before anything is
        // deleted.
        for (const auto& [x, y] : words.Pairs())
            RoadBuilder::DeleteService().AddRoadToDeletePool(TileAt({x, y}).Unit());
        RoadBuilder::DeleteSelectedRoad();
    });
}
