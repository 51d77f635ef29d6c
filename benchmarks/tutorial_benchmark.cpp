#include <benchmark/benchmark.h>

#include "measured_game.h"
#include "tutorial/engine/tutorial_steps.h"

namespace {

/// A frame of the city, without (0) and with (1) a step that waits with finger, spotlight and message.
void FrameOfAWaitingStep(benchmark::State& state) {
    constexpr int Warehouse = 321;
    MeasuredGame game;
    TutorialSteps steps(Warehouse);
    if (state.range(0) == 1) {
        steps.FocusOnUnit();
        steps.ShowMessage("flash:1583751485");
    }
    game.Play("wait 15");
    std::size_t allocations = 0;
    for (auto _ : state) {
        const MeasuredGame::Cost cost = game.Frame();
        state.SetIterationTime(cost.Seconds);
        allocations += cost.Allocations;
    }
    state.counters["allocations"] = benchmark::Counter(double(allocations), benchmark::Counter::kAvgIterations);
}
BENCHMARK(FrameOfAWaitingStep)->Arg(0)->Arg(1)->UseManualTime()->Iterations(600)->Unit(benchmark::kMillisecond);

}  // namespace
