#include <benchmark/benchmark.h>

#include <algorithm>
#include <cmath>

#include "engine/core/allocations.h"
#include "engine/render/renderer.h"
#include "interaction/interaction_system.h"
#include "measured_game.h"
#include "units/units_manager.h"

namespace {

void LoadCity(benchmark::State& state) {
    MeasuredGame city(Clock::Kind::Live);
    city.Fill(1500);
    double longest = 0;
    for (auto _ : state) {
        const MeasuredGame::Load load = city.Reload();
        state.SetIterationTime(load.Seconds);
        longest = std::max(longest, load.LongestFrame);
    }
    state.counters["units"] = double(UnitsManager::GetMany.All().size());
    state.counters["longestFrameMs"] = longest * 1000;
}
BENCHMARK(LoadCity)->Unit(benchmark::kMillisecond)->Iterations(3)->UseManualTime();

/// From one end of the city to the other, from as high as the player can go.
void PanOverCity(benchmark::State& state) {
    MeasuredGame city;
    city.Fill(1500);
    Camera& camera = *InteractionSystem::CameraControl().GetCamera();
    camera.Size = 8;
    const Vec2 middle = camera.GetObject().Position();
    DrawList list;
    int allocating = 0;  // frames: each second's tick may, but not the others
    float way = 0;
    for (auto _ : state) {
        way += 0.01f;
        camera.GetObject().SetPosition(middle + Vec2(8 * std::sin(way), 4 * std::cos(way)));
        const MeasuredGame::Cost cost = city.Frame();
        const std::size_t before = Allocations();
        const double start = MeasuredGame::ProcessorSeconds();
        Renderer::Get().Collect(camera, camera.Mask, list);
        state.SetIterationTime(cost.Seconds + MeasuredGame::ProcessorSeconds() - start);
        allocating += cost.Allocations + Allocations() - before > 0;
    }
    state.counters["allocatingFrames"] = allocating;
    state.counters["sprites"] = double(list.Vertices().size()) / 4;
}
BENCHMARK(PanOverCity)->Unit(benchmark::kMicrosecond)->Iterations(300)->UseManualTime();

/// One kind of building among few or many others.
void FindUnitsOfAKind(benchmark::State& state) {
    constexpr int CityHall = 302;
    MeasuredGame city;
    city.Fill(int(state.range(0)));
    for (auto _ : state) benchmark::DoNotOptimize(UnitsManager::GetMany.BySid(CityHall));
}
BENCHMARK(FindUnitsOfAKind)->Arg(0)->Arg(1500);

}  // namespace
