#pragma once
#include <memory>
#include <unordered_map>
#include <vector>

#include "roads/graph/road_cars_line.h"

/// The road graph, on which cars and citizens move: nodes at corners, junctions and the like, and the straight lines of
/// road between them. It is built from the road tiles once for each world; an edit of the roads changes only what lies
/// round the tile, so that other lines keep their traffic.
class RoadGraph {
public:
    const std::vector<GraphNode*>& Nodes() const { return _nodes; }
    const RoadLines& Lines() const { return _lines; }
    /// The node on a road tile; null when the tile has none.
    GraphNode* NodeOn(const RoadReplace* tile) const;

    /// Builds the graph from all road tiles of the world, which must be linked to each other already. A closed ring
    /// without a branch gets no lines.
    const RoadLines& CreateRoadCarsLine();
    /// Adapts the graph after a road tile was laid. The tiles round it must have their new looks already.
    const RoadLines& RefreshLines(RoadReplace& startReplace);
    /// Adapts the graph after a road tile was taken off the map. The tiles round it must have their new looks already.
    const RoadLines& DeleteTitleFromGraph(RoadReplace& deletedReplace);

    /// Links the world's entry road to the bridge beyond it.
    void TryCreateBridgeConnection(bool isNeedCreateNode);
    /// Marks both ends of the road that passes the citizens' bridge, so that walkers can turn onto the bridge there.
    void CheckForCitizenBridgeConnection();

    /// The road tile with a unit's id; null when the unit is no road.
    static RoadReplace* GetReplaceById(int id);

private:
    GraphNode& CreateNodeForTitle(RoadReplace& tile);
    void AddLine(GraphNode& from, GraphNode& to, std::vector<Ref<RoadReplace>> tiles);
    void RemoveLine(RoadCarsLine& line);
    static void RefreshLinesConnections(GraphNode& node);

    /// Makes the missing lines along the roads that begin at a node, and goes on from each new node at their other
    /// ends.
    void Fill(GraphNode& start);
    /// Gives the changed tiles the nodes and lines that a new build of the graph would give them.
    void DeriveAnew(const std::vector<RoadReplace*>& tiles, const RoadReplace* deleted);

    std::unordered_map<const RoadReplace*, std::unique_ptr<GraphNode>> _nodeOnTile;
    // The lists of the road graph's lines and nodes keep the order in which these were made.
    std::vector<std::unique_ptr<RoadCarsLine>> _ownedLines;
    std::vector<GraphNode*> _nodes;
    RoadLines _lines;
};
