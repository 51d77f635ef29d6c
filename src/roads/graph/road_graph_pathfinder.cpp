#include "roads/graph/road_graph_pathfinder.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <unordered_map>

#include "engine/core/log.h"
#include "gamedata/world/vector_extension.h"
#include "roads/cars_citizen_move_manager.h"
#include "roads/graph/road_cars_line.h"
#include "roads/tiles/road_help_service.h"
#include "roads/tiles/road_replace.h"

namespace {

using RoadGraphPathfinder::Route;

/// One search for a route, with A*. Steps and estimates are squared distances, so many short roads beat one long one.
class RoadSearch {
public:
    /// Begins a search from `start`. The route may only begin with the node `behind` if `canReturn` is true.
    RoadSearch(GraphNode& start, GraphNode& behind, const GraphNode& end, bool canReturn) : _start(start), _end(end) {
        _open.push_back({0, 0, &start, &behind});
        if (canReturn) _open.push_back({Length(behind, start), Length(behind, end), &behind, &start});
    }

    /// Runs the search. False when no route leads to the end.
    bool Run() {
        while (!_open.empty()) {
            const NodesPath best = TakeBest();
            if (_cameFrom.try_emplace(best.Node, best.CameFrom).second) _closed.push_back(best.Node);
            if (best.Node == &_end) return true;
            Expand(best);
        }
        return false;
    }

    Route RouteTo(const GraphNode& last) const {
        Route route{*std::ranges::find(_closed, &last)};
        while (route.back() != &_start) route.push_back(_cameFrom.at(route.back()));
        std::ranges::reverse(route);
        return route;
    }

    /// The nearest dead end that the search has reached; may be null.
    GraphNode* NearestDeadEnd() const {
        const auto distance = [&](const GraphNode* node) {
            return glm::distance(node->WorldPosition, _start.WorldPosition);
        };
        GraphNode* nearest = nullptr;
        for (GraphNode* node : _closed)
            if (node->RoadTile && node->RoadTile->Links().ConnectionCount() == 1)
                if (!nearest || distance(node) < distance(nearest)) nearest = node;
        return nearest;
    }

private:
    struct NodesPath {
        float F, H;  // the way from the start, and the estimated way to the end
        GraphNode *Node, *CameFrom;
        float G() const { return F + H; }
    };

    static float Length(const GraphNode& a, const GraphNode& b) {
        const Vec2 way = VectorExtension::toGridDimension(a.WorldPosition - b.WorldPosition);
        return glm::dot(way, way);
    }

    /// Takes the shortest path out of the open ones; of nearly equal paths, the one that was found first.
    NodesPath TakeBest() {
        const float least = std::ranges::min_element(_open, {}, &NodesPath::G)->G();
        const auto best = std::ranges::find_if(_open, [&](const NodesPath& one) { return one.G() - least < 0.0001f; });
        const NodesPath taken = *best;
        _open.erase(best);
        return taken;
    }

    void Expand(const NodesPath& from) {
        for (GraphNode* next : from.Node->Neighbors) {
            if (next == from.CameFrom || _cameFrom.contains(next)) continue;
            const float estimate = Length(*next, _end);
            const auto known = std::ranges::find(_open, next, &NodesPath::Node);
            if (known != _open.end() && known->G() < from.F + 1 + estimate) continue;
            _open.push_back({from.F + Length(*from.Node, *next), estimate, next, from.Node});
        }
    }

    const GraphNode &_start, &_end;
    std::vector<NodesPath> _open;
    std::vector<GraphNode*> _closed;  // in the order in which they were reached
    std::unordered_map<const GraphNode*, GraphNode*> _cameFrom;
};

/// Finds the first line of the road graph over a road tile for which `suits` is true. Null, and logged with the tile's
/// place, when there is none.
template <class Suits>
RoadCarsLine* LineOver(const RoadReplace& road, std::string_view asker, Suits suits) {
    for (RoadCarsLine* line : CarsCitizenMoveManager::Lines())
        if (line->ContainsTile(&road) && suits(*line)) return line;
    Log::Info("the road at ({}, {})", road.Position().x, road.Position().y);
    Log::Error("{} nearLine == null", asker);
    return nullptr;
}

}  // namespace

Route RoadGraphPathfinder::FindPath(GraphNode& startNode, const GraphNode& endNode, bool canReturn) {
    if (startNode.Neighbors.empty()) return {};
    RoadSearch search(startNode, *startNode.Neighbors.front(), endNode, canReturn);
    return search.Run() ? search.RouteTo(endNode) : Route();
}

Route RoadGraphPathfinder::FindCarPath(GraphNode& startNode, const GraphNode& endNode,
                                       const RoadCarsLine& currentLine) {
    GraphNode* behind = currentLine.GetOppositePoint(&startNode);
    if (!behind) return {};
    RoadSearch search(startNode, *behind, endNode, false);
    if (search.Run()) return search.RouteTo(endNode);

    GraphNode* deadEnd = search.NearestDeadEnd();
    const Route back = deadEnd ? FindPath(*deadEnd, endNode) : Route();
    if (back.empty()) return {};
    Route route = search.RouteTo(*deadEnd);
    route.insert(route.end(), back.begin(), back.end());
    return route;
}

RoadCarsLine* RoadGraphPathfinder::NearToBuildRoadLineForCitizen(const UnitBase& unit, Vec2& onRoadBuildPoint) {
    onRoadBuildPoint = Vec2(0);
    const RoadReplace* road = RoadHelpService::GetCitizenRoadToBuild(unit);
    if (!road) {
        Log::Error("NearToBuildRoadLineForCitizen road == null");
        return nullptr;
    }
    RoadCarsLine* line = LineOver(*road, "NearToBuildRoadLineForCitizen", [](const RoadCarsLine&) { return true; });
    if (line) onRoadBuildPoint = RoadHelpService::GetCenterOfTile(*road) - Vec2(0, GraphNode::Lift);
    return line;
}

RoadCarsLine* RoadGraphPathfinder::NearToBuildRoadLineForCars(const UnitBase& unit) {
    const RoadReplace* road = RoadHelpService::GetCarsRoadToBuild(unit);
    if (!road) return nullptr;
    return LineOver(*road, "NearToBuildRoadLineForCars", [&](const RoadCarsLine& line) {
        return !road->IsCrossWalk() || line.Point1->RoadTile->NeighborCount() <= 2;
    });
}
