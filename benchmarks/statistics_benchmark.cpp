#include <benchmark/benchmark.h>

#include "economy/events/event_records.h"
#include "engine/core/allocations.h"
#include "measured_game.h"
#include "services/statistics/statistics_manager.h"

namespace {

/// Most events of the bus are such. It should take less than a microsecond, and allocate nothing.
void EventThatNoAnalyticsHandlerWants(benchmark::State& state) {
    MeasuredGame game;
    const CompleteCraftEventData event(81, 30);
    const std::size_t before = Allocations();
    for (auto _ : state) StatisticsManager::Handler().HandleEvent(event);
    state.counters["allocations"] = double(Allocations() - before);
}
BENCHMARK(EventThatNoAnalyticsHandlerWants);

}  // namespace
