#include <benchmark/benchmark.h>
#include <fmt/format.h>

#include "measured_game.h"
#include "support/running_game.h"

namespace {

/// 25 journeys with 40 windows after each: under 600 MB, and no more at the end than after the first few.
void MemoryAfterJourneysAndWindows(benchmark::State& state) {
    MeasuredGame game;
    game.Play("do gifts quiet ; do quests quiet ; do offers quiet ; do give 2 20000 ; do recalculate-levels ; wait 1");
    int journeys = 0;
    for (auto _ : state) {
        game.Play(fmt::format("do travel {} ; wait 1 ; wait loaded ; wait 1", ++journeys % 2 ? "ReraDed" : "Brannock"));
        for (int round = 0; round < 5; ++round)
            for (const char* window : {"ShopWindow", "StockV3Window", "SettingsWindow", "RoadMapWindow",
                                       "NavigationWindow", "BankV2Window", "SupportWindow", "SocialWindow"})
                game.Play(fmt::format("do open {0} ; wait 0.7 ; do close {0} ; wait 0.7", window));
        const double megabytes = RunningGame::Megabytes();  // also draws, which brings the pictures
        if (journeys % 5 == 0) state.counters[fmt::format("MbAfter{:02}", journeys)] = megabytes;
    }
}
BENCHMARK(MemoryAfterJourneysAndWindows)->Unit(benchmark::kSecond)->Iterations(25);

}  // namespace
