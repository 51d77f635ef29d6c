#include <benchmark/benchmark.h>

#include <cmath>

#include "engine/app/sight.h"
#include "engine/core/allocations.h"
#include "engine/ui/controls/scroll_view.h"
#include "measured_game.h"
#include "ui/framework/ui_system.h"

namespace {

/// Up and down a list of 300 rows, up to two rows a frame: the whole game's frame, and the interface's drawing list.
void ScrollLongList(benchmark::State& state) {
    MeasuredGame game;
    game.Play("do sample lists ; wait 0.1 ; do list-fill column 300 ; wait 1");
    ScrollView& scroll = *Sight::Find("column")->Get<ScrollView>();
    const Camera& camera = UISystem::UiCamera();
    DrawList list;
    float way = 0;
    const auto frame = [&] {
        scroll.SetVerticalPosition(0.5f + 0.5f * std::cos(way += 0.0125f));
        const double seconds = game.Frame().Seconds, start = MeasuredGame::ProcessorSeconds();
        Renderer::Get().Collect(camera, camera.Mask, list);
        return seconds + MeasuredGame::ProcessorSeconds() - start;
    };
    for (int i = 0; i < 500; ++i) frame();  // every row's text has been shaped once

    int allocating = 0;  // frames: each second's tick may, but not the others
    for (auto _ : state) {
        const std::size_t before = Allocations();
        const double seconds = frame();
        allocating += Allocations() > before;
        state.SetIterationTime(seconds);
    }
    state.counters["allocatingFrames"] = allocating;
}
BENCHMARK(ScrollLongList)->Unit(benchmark::kMicrosecond)->Iterations(500)->UseManualTime();

}  // namespace
