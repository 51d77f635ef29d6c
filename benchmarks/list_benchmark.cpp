#include <benchmark/benchmark.h>

#include <cmath>

#include "engine/assets/files.h"
#include "engine/core/allocations.h"
#include "engine/scene/template.h"
#include "measured_game.h"
#include "support/long_list.h"
#include "ui/framework/ui_system.h"

namespace {

/// Up and down a list of 300 rows, up to two rows a frame: the whole game's frame, and the interface's drawing list.
void ScrollLongList(benchmark::State& state) {
    const TemporaryFolder folder;
    folder.Write("templates/column.json", R"({ "use": "kit/list", "size": [520, 560], "NumberList": {} })");
    folder.Write("templates/slot.json", R"({ "use": "parts/list_slot" })");
    folder.Write(
        "templates/row.json",
        R"({ "use": "kit/row", "anchor": "stretch", "NumberRow": {}, "#icon": { "Image": { "sprite": "bread" } } })");
    MeasuredGame game;
    Files::Get().AddFolder(folder.Path());
    ComponentTypes::Get().Register<NumberRow, NumberList>();
    auto& column = *Templates::Get().Create<NumberList>("column", &UISystem::Canvas().GameObject());
    column.SetUp({487, 114}, 300);
    game.Play("wait 1");

    ScrollView& scroll = *column.Get<ScrollView>();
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
