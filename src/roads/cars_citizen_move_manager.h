#pragma once
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"
#include "roads/graph/road_graph.h"

/// Keeps the road graph of the current world, and sends cars and citizens along it.
// TODO: traffic: cars and citizens.
class CarsCitizenMoveManager final : public Representative<CarsCitizenMoveManager>, public IManager {
public:
    static RoadGraph& Graph() { return Instance()->_graph; }
    static const RoadLines& Lines() { return Graph().Lines(); }

    /// All tiles of a new world stand, and are linked.
    static void CreateGraph() {
        if (!Instance()) return;
        Graph() = {};
        Graph().CreateRoadCarsLine();
    }
    static void RefreshLines(RoadReplace& laid) { Graph().RefreshLines(laid); }
    static void DeleteReplace(RoadReplace& deleted) { Graph().DeleteTitleFromGraph(deleted); }
    /// Links the entry road to the bridge again.
    static void SetBridgeRoad() {
        if (Instance()) Graph().TryCreateBridgeConnection(true);
    }

    Routine Load(GameState) override {
        Initialize(this);
        _graph = {};
        co_return;
    }

private:
    RoadGraph _graph;
};
