/*
 * Measures the road network of a grown city: building its graph, editing it, finding a route in it
 * and moving traffic over it. Each benchmark starts a game and lets GrowRoads lay the same roads,
 * which also reports how many tiles and nodes there are. The first three time the calls directly,
 * while the traffic is measured as the difference between frames with it and frames without.
 */
#include <benchmark/benchmark.h>

#include <algorithm>

#include "grown_city.h"
#include "measured_game.h"
#include "roads/building/road_builder_spawn_service.h"
#include "roads/cars_citizen_move_manager.h"
#include "roads/graph/road_graph_pathfinder.h"
#include "roads/tiles/road_replace.h"
#include "units/units_manager.h"

namespace {

constexpr int TarRoad = 559;

void GrowRoads(benchmark::State& state) {
    GrownCity::LayRoads(600);
    state.counters["tiles"] = double(UnitsManager::GetRoad.All().size());
    state.counters["nodes"] = double(CarsCitizenMoveManager::Graph().Nodes().size());
}

/// Under 20 ms.
void BuildRoadGraph(benchmark::State& state) {
    MeasuredGame city;
    GrowRoads(state);
    for (auto _ : state) benchmark::DoNotOptimize(RoadGraph().CreateRoadCarsLine().size());
}
BENCHMARK(BuildRoadGraph)->Unit(benchmark::kMillisecond)->Iterations(50);

/// A junction in the middle of the town is deleted and laid again: two edits, of under 2 ms each.
void EditRoadGraph(benchmark::State& state) {
    MeasuredGame city;
    GrowRoads(state);
    constexpr Int2 Junction{110, 188};
    // The result is used without a check, so the grown roads must have a tile near this cell.
    UnitBase* tile = &RoadReplace::GetNearbyRoadReplace(Junction)->Unit();
    UnitsManager::RemoveFromWorldSave(*tile);
    for (auto _ : state) {
        RoadBuilderSpawnService::Remove(*tile, false);
        // The new tile replaces the pointer to the removed one, so the next iteration has
        // something to remove and the junction is laid again whenever an iteration ends.
        tile = RoadBuilderSpawnService::Spawn(TarRoad, Junction, 0);
    }
}
BENCHMARK(EditRoadGraph)->Unit(benchmark::kMillisecond)->Iterations(200);

/// From the entry road to every node in turn: under 0.5 ms.
void FindRoadRoute(benchmark::State& state) {
    MeasuredGame city;
    GrowRoads(state);
    const std::vector<GraphNode*>& nodes = CarsCitizenMoveManager::Graph().Nodes();
    std::size_t goal = 0;
    // The goal is raised before it is used, so the first route leads to node 1. After the last
    // node it wraps round to node 0, the start itself.
    for (auto _ : state)
        benchmark::DoNotOptimize(RoadGraphPathfinder::FindPath(*nodes.front(), *nodes[++goal % nodes.size()]));
}
BENCHMARK(FindRoadRoute)->Unit(benchmark::kMillisecond)->Iterations(2000);

/// What 150 cars and 400 citizens add to a frame, with their turns and clips: under 1 ms.
void MoveTraffic(benchmark::State& state) {
    constexpr int SettlingFrames = 120;
    MeasuredGame city;
    GrowRoads(state);
    double withoutTraffic = 0;
    for (int frame = 0; frame < SettlingFrames; ++frame) city.Frame();
    // Adds up to the mean cost of a frame without traffic, taken after as many frames for
    // settling.
    for (int frame = 0; frame < SettlingFrames; ++frame) withoutTraffic += city.Frame().Seconds / SettlingFrames;
    // Three cars and eight citizens, fifty times: 150 and 400.
    for (int i = 0; i < 50; ++i)
        city.Play("do cars car_red car_van scooter_red ; do citizens 1101 1102 1103 1104 1105 1106 1109 1114");
    for (int frame = 0; frame < SettlingFrames; ++frame) city.Frame();

    double allocations = 0;
    for (auto _ : state) {
        const MeasuredGame::Cost cost = city.Frame();
        // A single frame can be quicker than the mean without traffic; such a frame counts as 0,
        // not as negative time.
        state.SetIterationTime(std::max(cost.Seconds - withoutTraffic, 0.0));
        // Unlike the time, these are the allocations of the whole frame, with nothing taken off
        // for the city itself.
        allocations += double(cost.Allocations);
    }
    state.counters["allocations"] = benchmark::Counter(allocations, benchmark::Counter::kAvgIterations);
}
BENCHMARK(MoveTraffic)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(600);

}  // namespace
