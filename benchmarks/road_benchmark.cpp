#include <benchmark/benchmark.h>

#include <algorithm>

#include <algorithm>

#include "measured_game.h"
#include "roads/building/road_builder_spawn_service.h"
#include "roads/cars_citizen_move_manager.h"
#include "roads/graph/road_graph_pathfinder.h"
#include "roads/tiles/road_help_service.h"
#include "roads/tiles/road_replace.h"
#include "units/units_manager.h"
#include "world/grid_manager.h"

namespace {

constexpr int TarRoad = 559;

/// Whatever is no road makes way. Null where no road can be.
UnitBase* LayOverAnything(Int2 position) {
    const Int2 size(RoadReplace::TileSize);
    const std::vector<UnitBase*> inTheWay = GridManager::GetUnitsOccupiedArea(position, size);
    if (std::ranges::any_of(inTheWay, RoadReplace::Of) || !RoadHelpService::IsRoadCanBeConnected(position))
        return nullptr;
    // The island is too small for so many, so the sea is filled in.
    GridManager::MappingByUnitSquare(position, position + size, [](Int2 cell) {
        return const_cast<GridNode*>(GridManager::ReadonlyNode(cell))->IsInteracting = true;
    });
    for (UnitBase* unit : inTheWay) unit->Destroy(true);
    return RoadBuilderSpawnService::Spawn(TarRoad, position, 0);
}

/// The first roads grow into a close net of 600 tiles, on closed land too.
void GrowRoads(benchmark::State& state) {
    Units tiles = UnitsManager::GetRoad.All();
    for (std::size_t i = 0; i < tiles.size() && tiles.size() < 600; ++i)
        for (const Side side : AllSides)
            if (UnitBase* tile =
                    LayOverAnything(tiles[i]->UnitData.Position() + FactsOf(side).Step * RoadReplace::TileSize)) {
                UnitsManager::PushToWorldSave(*tile, true, true);
                tiles.push_back(tile);
            }
    state.counters["tiles"] = double(tiles.size());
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
    UnitBase* tile = &RoadReplace::GetNearbyRoadReplace(Junction)->Unit();
    UnitsManager::RemoveFromWorldSave(*tile);
    for (auto _ : state) {
        RoadBuilderSpawnService::Remove(*tile, false);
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
    for (int frame = 0; frame < SettlingFrames; ++frame) withoutTraffic += city.Frame().Seconds / SettlingFrames;
    for (int i = 0; i < 50; ++i)
        city.Play("do cars car_red car_van scooter_red ; do citizens 1101 1102 1103 1104 1105 1106 1109 1114");
    for (int frame = 0; frame < SettlingFrames; ++frame) city.Frame();

    double allocations = 0;
    for (auto _ : state) {
        const MeasuredGame::Cost cost = city.Frame();
        state.SetIterationTime(std::max(cost.Seconds - withoutTraffic, 0.0));
        allocations += double(cost.Allocations);
    }
    state.counters["allocations"] = benchmark::Counter(allocations, benchmark::Counter::kAvgIterations);
}
BENCHMARK(MoveTraffic)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(600);

}  // namespace
