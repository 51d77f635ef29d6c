/*
 * Lifts a building with a long press in the middle of the screen, then times single frames while
 * the held touch goes round, and counts the frames in which the grid cell changed.
 */
#include <benchmark/benchmark.h>

#include <cmath>
#include <stdexcept>

#include "engine/input/input.h"
#include "engine/render/renderer.h"
#include "measured_game.h"
#include "placement/pick_up_manager.h"

namespace {

/// The woodcutter's is carried in circles over a full city, to another cell in most frames.
void DragBuilding(benchmark::State& state) {
    MeasuredGame city;
    city.Fill(1500);
    city.Play("do look-at 78 ; wait 0.1");
    const Vec2 middle = Vec2(Renderer::Get().ScreenSize()) / 2.0f;
    Input::Get().Press(0, middle);
    city.Play("wait 1.5");
    if (!PickUpManager::IsPlacing()) throw std::runtime_error("the long press has lifted nothing");
    float way = 0;
    int steps = 0;
    for (auto _ : state) {
        way += 0.1f;
        const Int2 before = PickUpManager::RelevantGridPosVector2();
        // The touch strays from the middle by at most 0.6 of half the screen on either axis, so it
        // stays on the screen. Steps of 0.1 make a full turn in about 63 iterations.
        Input::Get().Move(0, middle + middle * Vec2(std::sin(way), std::cos(way)) * 0.6f);
        state.SetIterationTime(city.Frame().Seconds);
        steps += PickUpManager::RelevantGridPosVector2() != before;
    }
    state.counters["steps"] = steps;
}
BENCHMARK(DragBuilding)->Unit(benchmark::kMicrosecond)->Iterations(300)->UseManualTime();

}  // namespace
