/*
 * Finds the longest frame while a selling window opens, in a new game for each iteration so that
 * the window is built from nothing. The same code serves two kinds of window.
 */
#include <benchmark/benchmark.h>

#include <algorithm>

#include "measured_game.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/offers/offer_windows.h"

namespace {

/// The longest frame while a window opens for the first time, with the making of all its pages. Four offers run.
template <class TWindow>
void OpenSellingWindow(benchmark::State& state) {
    for (auto _ : state) {
        MeasuredGame game;
        game.Play("do offers quiet ; do offer 14 ; do offer 15 ; do offer 3 ; do offer 29 ; wait 1");
        const double start = MeasuredGame::ProcessorSeconds();
        WindowManager::AddUnique<TWindow>(WindowPriority::High);
        const double asking = MeasuredGame::ProcessorSeconds() - start;
        // Asking for the window counts with the frame after it, as a player waits for both. Sixty
        // more frames catch pages that are made later.
        double longestFrame = asking + game.Frame().Seconds;
        for (int i = 0; i < 60; ++i) longestFrame = std::max(longestFrame, game.Frame().Seconds);
        // A window that never opened would show splendid times, so this ends the benchmark with an
        // error instead.
        if (!WindowManager::IsWindowOpen<TWindow>()) return state.SkipWithError("the window did not open");
        state.SetIterationTime(longestFrame);
    }
}
BENCHMARK_TEMPLATE(OpenSellingWindow, BankV2Window)->Unit(benchmark::kMillisecond)->Iterations(3)->UseManualTime();
BENCHMARK_TEMPLATE(OpenSellingWindow, PopUpOfferWindow)->Unit(benchmark::kMillisecond)->Iterations(3)->UseManualTime();

}  // namespace
