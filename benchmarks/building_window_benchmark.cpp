#include <benchmark/benchmark.h>

#include "measured_game.h"
#include "ui/facilities/building/unit_interaction_v3_window.h"
#include "ui/framework/windows/window_manager.h"
#include "units/units_start.h"

namespace {

/// From the tap on the woodcutter to the end of the first frame with its recipes; the window has been open before.
void OpenBuildingWindow(benchmark::State& state) {
    constexpr int Woodcutter = 78;
    MeasuredGame game;
    const auto open = [&] {
        const double start = MeasuredGame::ProcessorSeconds();
        UnitOnMap(Woodcutter).MouseUp();
        const double tap = MeasuredGame::ProcessorSeconds() - start, frame = game.Frame().Seconds;
        game.Play("wait 1.1 ; tap UnitInteractionV3Window/close ; wait 1");
        return tap + frame;
    };
    const auto parts = [] {
        return double(WindowManager::Get<UnitInteractionV3Window>()->GetObject().AllBelow<Component>(true).size());
    };
    open();
    open();
    const double before = parts();
    for (auto _ : state) state.SetIterationTime(open());
    state.counters["addedComponents"] = parts() - before;
}
BENCHMARK(OpenBuildingWindow)->Unit(benchmark::kMillisecond)->Iterations(100)->UseManualTime();

}  // namespace
