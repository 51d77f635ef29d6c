#pragma once
#include <memory>
#include <unordered_map>
#include <vector>

#include "roads/graph/road_cars_line.h"

/// The nodes and lines on which cars and citizens move, derived from the road tiles. It is built once for each world;
/// an edit changes only what lies round its tile, so that all other lines keep their traffic.
class RoadGraph {
public:
    const std::vector<GraphNode*>& Nodes() const { return _nodes; }
    const RoadLines& Lines() const { return _lines; }
    /// Null when the tile has none.
    GraphNode* NodeOn(const RoadReplace* tile) const;

    /// From all tiles of the world, which are linked already. A closed ring without a branch gets no lines.
    const RoadLines& CreateRoadCarsLine();
    /// A tile was laid, and the tiles round it have their new looks.
    const RoadLines& RefreshLines(RoadReplace& startReplace);
    /// A tile has left its cells, and the tiles round it have their new looks.
    const RoadLines& DeleteTitleFromGraph(RoadReplace& deletedReplace);

    /// Links the world's entry road to the bridge beyond it.
    void TryCreateBridgeConnection(bool isNeedCreateNode);
    /// Marks the ends of the line that passes the citizens' bridge.
    void CheckForCitizenBridgeConnection();

    /// Null for what is no road.
    static RoadReplace* GetReplaceById(int id);

private:
    GraphNode& CreateNodeForTitle(RoadReplace& tile);
    void AddLine(GraphNode& from, GraphNode& to, std::vector<Ref<RoadReplace>> tiles);
    void RemoveLine(RoadCarsLine& line);
    static void RefreshLinesConnections(GraphNode& node);

    /// Follows every road from the node that has no line yet, and goes on from each node that this makes.
    void Fill(GraphNode& start);
    /// Gives these tiles the nodes and lines that a build would give them.
    void DeriveAnew(const std::vector<RoadReplace*>& tiles, const RoadReplace* deleted);

    std::unordered_map<const RoadReplace*, std::unique_ptr<GraphNode>> _nodeOnTile;
    // These are in the order in which their members came.
    std::vector<std::unique_ptr<RoadCarsLine>> _ownedLines;
    std::vector<GraphNode*> _nodes;
    RoadLines _lines;
};
