/*
 * Measures what a thousand waiting time windows cost a running game, per frame and per event.
 * WaitingTimeWindows fills an interval service with items whose start is still to come, and keeps
 * it alive while the benchmark runs. One benchmark then times frames, the other sends an event
 * through the listener and counts allocations.
 */
#include <benchmark/benchmark.h>

#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "engine/core/allocations.h"
#include "measured_game.h"
#include "progression/time_windows/interval_service.h"
#include "server/time/unix_time.h"

namespace {

/// Half of them wait for their day, the others for a quest.
class WaitingTimeWindows {
public:
    explicit WaitingTimeWindows(int count) : _items(std::size_t(count)) {
        for (int id = 0; IntervalDrivenData & item : _items) {
            item.Id = ++id;
            item.Duration = UnixTime::OneHourInSeconds;
            // Ids begin at 1. Odd ones start in 100 + id hours, the first in 101, far beyond the
            // length of a run; even ones have 0 here and name a quest with their own id.
            item.StartParams.StartTime = id % 2 ? int(UnixTime::NowTime()) + UnixTime::HoursToSeconds(100 + id) : 0;
            item.StartParams.EventParams.EventType = EventType::FinishQuest;
            item.StartParams.EventParams.Quests = {id};
        }
        _family.SetDependency(_items, _records, [] {});
        _family.Initialize();
    }

private:
    std::vector<IntervalDrivenData> _items;
    std::vector<IntervalDrivenSaveData> _records;
    // Declared last, so it is destroyed before the items and records that it was given.
    IntervalService<IntervalStateOf<IntervalDrivenData, IntervalDrivenSaveData>> _family;
};

void FrameWithTimeWindows(benchmark::State& state) {
    MeasuredGame game;
    const WaitingTimeWindows windows(int(state.range(0)));
    for (auto _ : state) state.SetIterationTime(game.Frame().Seconds);
}
// The run with 0 windows is the baseline: what the other takes longer is the cost of the windows.
BENCHMARK(FrameWithTimeWindows)->Arg(0)->Arg(1000)->UseManualTime()->Iterations(600)->Unit(benchmark::kMicrosecond);

void EventPastAThousandTimeWindows(benchmark::State& state) {
    MeasuredGame game;
    const WaitingTimeWindows windows(1000);
    const CompleteCraftEventData event(81, 30);  // one that analytics does not report
    const std::size_t before = Allocations();
    for (auto _ : state) EventListener::OnDataUpdate(event);
    const std::size_t allocations = Allocations() - before;
    state.counters["allocations"] = double(allocations);
}
BENCHMARK(EventPastAThousandTimeWindows)->Unit(benchmark::kMicrosecond);

}  // namespace
