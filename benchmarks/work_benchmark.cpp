/*
 * Measures a crowded city in three ways: its running frames, its loading, and a path search that
 * cannot succeed. The two city benchmarks build the cottages first, then fill the city up to 1,500
 * units, and report the time that the measured game gives them. The search needs no game, only a
 * board of its own, and is timed by the library.
 */
#include <benchmark/benchmark.h>

#include <algorithm>

#include "grown_city.h"
#include "measured_game.h"
#include "server/time/timer.h"
#include "units/actions/unit_action_base.h"
#include "units/units_manager.h"
#include "units/workers/worker_task_performer.h"
#include "units/workers/workers_job.h"
#include "world/grid_manager.h"
#include "world/paths/grid_controller.h"

namespace {

/// To and fro between two free cells, for longer than the benchmark runs.
GridPath LongWalk() {
    Int2 cell(0);
    // The callback stores each cell before it tests it and answers false at the first one with
    // room for 2 by 2, so `cell` is left at the place that was found.
    GridManager::MappingByUnitSquare(Int2(0), GridManager::Size(),
                                     [&](Int2 at) { return !GridManager::IsThereAnyPlaceOnGrid(cell = at, Int2(2)); });
    GridPath way;
    // Even steps are the cell itself and odd ones `cell + 1`, so the 100 entries go back and forth
    // between two places.
    for (int step = 0; step < 100; ++step) way.push_back(cell + step % 2);
    return way;
}

void CountUnits(benchmark::State& state) {
    state.counters["units"] = double(UnitsManager::GetMany.All().size());
    state.counters["processes"] = double(std::ranges::count_if(UnitsManager::GetMany.All(), &UnitBase::IsProcess));
}

/// A frame with 1,500 units, 300 running processes and 30 walkers.
void BusyCity(benchmark::State& state) {
    MeasuredGame city;
    const std::vector<UnitBase*> cottages = GrownCity::BuildCottages(300);
    WorkersJob job(*cottages[0]->CraftingActivity, {});
    for (int i = 0; i < 30; ++i) std::ignore = WorkerTaskPerformer::StartEmployee(job, LongWalk(), "Axe", [](auto&) {});
    city.Fill(1500);
    city.Play("wait 3");

    bool hasTicked = false;
    Timer::OnTick().Subscribe(&job, [&] { hasTicked = true; });
    double ticking = 0;
    int ticks = 0, allocating = 0;
    for (auto _ : state) {
        const MeasuredGame::Cost cost = city.Frame();
        state.SetIterationTime(cost.Seconds);
        // Counts the frames that allocate at all, not their allocations: frames with 0, 5 and 1
        // allocations add 2.
        allocating += cost.Allocations > 0;
        // Reading the flag also clears it, so a tick is charged only to the frame in which it
        // came.
        if (!std::exchange(hasTicked, false)) continue;
        ticking += cost.Seconds;
        ++ticks;
    }
    // Without a single tick the divisor is 1, and the counter shows 0 instead of a division by
    // zero.
    state.counters["tickFrameMs"] = ticking * 1000 / std::max(1, ticks);
    state.counters["allocatingFrames"] = allocating;
    CountUnits(state);
    state.counters["walkers"] = double(job.Workers.size());
}
BENCHMARK(BusyCity)->Unit(benchmark::kMicrosecond)->Iterations(600)->UseManualTime();

/// The load of 1,500 units with 300 running processes, of which no frame may take 50 ms.
void LoadBusyCity(benchmark::State& state) {
    MeasuredGame city(Clock::Kind::Live);
    GrownCity::BuildCottages(300);
    city.Fill(1500);
    double longest = 0;
    for (auto _ : state) {
        const MeasuredGame::Load load = city.Reload();
        state.SetIterationTime(load.Seconds);
        longest = std::max(longest, load.LongestFrame);
    }
    state.counters["longestFrameMs"] = longest * 1000;
    CountUnits(state);
}
BENCHMARK(LoadBusyCity)->Unit(benchmark::kMillisecond)->Iterations(3)->UseManualTime();

/// The worst search: all land is open and free, but for a wall around the walker.
void SearchUnreachableCell(benchmark::State& state) {
    const Int2 size(256), walker(200);
    GridController board(size.x, size.y);
    // Goes through the 3 by 3 cells around the walker: i = 0 is the offset (-1, -1), i = 8 is (1,
    // 1). The middle one, i = 4, is the walker's own cell and stays free.
    for (int i = 0; i < 9; ++i) board.SetTileBlocked(walker + Int2(i % 3 - 1, i / 3 - 1), i != 4);
    PathSearch search(size);
    for (auto _ : state)
        benchmark::DoNotOptimize(search.Find(walker, {10, 10}, [&](Int2 cell) { return !board.IsTileBlocked(cell); }));
}
BENCHMARK(SearchUnreachableCell)->Unit(benchmark::kMillisecond);

}  // namespace
