#include <benchmark/benchmark.h>

#include <algorithm>

#include "measured_game.h"
#include "shop/shop_manager.h"

namespace {

/// The longest frame while the shop opens on its longest tab for the first time, with the making of all its cards.
void OpenLongestShopTab(benchmark::State& state) {
    for (auto _ : state) {
        MeasuredGame game;
        const auto longest = std::ranges::max_element(ShopManager::OrderedByTabsShopUnitData(), {},
                                                      [](const auto& tab) { return tab.second.size(); });
        const double start = MeasuredGame::ProcessorSeconds();
        ShopManager::OpenShopWindow(longest->first);
        const double asking = MeasuredGame::ProcessorSeconds() - start;
        double longestFrame = asking + game.Frame().Seconds;
        for (int i = 0; i < 60; ++i) longestFrame = std::max(longestFrame, game.Frame().Seconds);
        state.SetIterationTime(longestFrame);
    }
}
BENCHMARK(OpenLongestShopTab)->Unit(benchmark::kMillisecond)->Iterations(3)->UseManualTime();

}  // namespace
