#include <benchmark/benchmark.h>

#include "economy/locale/locale_manager.h"
#include "measured_game.h"

namespace {

/// From the tap on a flag to the end of its frame, with the settings and the main screen written anew. Goal: 50 ms.
void ChangeTheLanguage(benchmark::State& state) {
    MeasuredGame game;
    game.Play("tap settingsButton ; wait 1 ; tap SettingsWindow/language ; wait 1");
    const char* const flags[] = {"Russian", "Polish", "German", "Spanish", "Dutch", "French", "Portuguese", "Italian"};
    std::size_t turn = 0;
    for (auto _ : state) {
        const double start = MeasuredGame::ProcessorSeconds();
        game.Play(std::string("tap languages/") + flags[turn++ % std::size(flags)]);
        state.SetIterationTime(MeasuredGame::ProcessorSeconds() - start);
    }
    if (LocaleManager::CurrentLanguage() == SystemLanguage::English) state.SkipWithError("the language did not change");
}
BENCHMARK(ChangeTheLanguage)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(8);

}  // namespace
