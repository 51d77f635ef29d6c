/*
 * Both benchmarks add up processor time themselves and hand it to the library as manual time, so
 * that building a game is not counted. The first runs one game twice for 600 frames, with animals
 * and scenes at work and then paused, and reports the difference per frame. The second builds a
 * new game for each iteration, since only a first opening of the map has its pictures still to
 * load.
 */
#include <benchmark/benchmark.h>

#include <algorithm>

#include "activities/transition_map_controller.h"
#include "activities/wildlife_managers.h"
#include "measured_game.h"

namespace {

/// What all animals and scenes of the bay add to a frame: the same city with them at work, and paused.
void AnimalsAndScenes(benchmark::State& state) {
    constexpr int Frames = 600;
    MeasuredGame game;
    game.Play("do gifts quiet ; wait 40");
    const auto measure = [&](bool isPaused) {
        AnimalsManager::SetZoneView(isPaused);
        MapAnimationManager::SetZoneView(isPaused);
        MeasuredGame::Cost sum{0, 0};
        for (int i = 0; i < Frames; ++i) {
            const MeasuredGame::Cost frame = game.Frame();
            sum.Seconds += frame.Seconds;
            sum.Allocations += frame.Allocations;
        }
        return sum;
    };
    double allocations = 0;
    for (auto _ : state) {
        const MeasuredGame::Cost with = measure(false), without = measure(true);
        // Noise can make the paused run the slower one, and a time must not be negative. A
        // difference of 0.06 s over 600 frames is reported as 100 microseconds.
        state.SetIterationTime(std::max(with.Seconds - without.Seconds, 0.0) / Frames);
        allocations += (double(with.Allocations) - double(without.Allocations)) / Frames;
    }
    state.counters["addedAllocations"] = benchmark::Counter(allocations, benchmark::Counter::kAvgIterations);
}
BENCHMARK(AnimalsAndScenes)->Unit(benchmark::kMicrosecond)->Iterations(5)->UseManualTime();

/// The longest frame of the first opening, in which the map's pictures are loaded.
void OpenTravelMap(benchmark::State& state) {
    for (auto _ : state) {
        MeasuredGame game;
        const double start = MeasuredGame::ProcessorSeconds();
        TransitionMapController::ActivateMap(WorldName::ReraDed, TransitionMapMode::BaseMode);
        double longest = MeasuredGame::ProcessorSeconds() - start;
        // The opening call and the frame after it count as one frame: 20 ms and 15 ms make 35 ms,
        // which the later frames have to exceed.
        longest += game.Frame().Seconds;
        for (int i = 0; i < 60; ++i) longest = std::max(longest, game.Frame().Seconds);
        state.SetIterationTime(longest);
    }
}
BENCHMARK(OpenTravelMap)->Unit(benchmark::kMillisecond)->Iterations(3)->UseManualTime();

}  // namespace
