#include <benchmark/benchmark.h>

#include "engine/ui/rect_transform.h"
#include "measured_game.h"
#include "ui/facilities/stock/materials/material_stock_section_panel.h"
#include "ui/facilities/stock/stock_v3_window.h"
#include "ui/framework/windows/window_manager.h"

namespace {

/// The design has fewer materials, so those that the stock lists come again until it has so many rows.
void FillUpMaterials(StockV3Window& window, std::size_t rows) {
    const MaterialList own = MaterialStockSectionService::GetParams();
    MaterialList more;
    for (std::size_t i = own.size(); i < rows; ++i) more.push_back(own[i % own.size()]);
    auto& panel = *window.GetObject().GetBelow<MaterialStockSectionPanel>(true);
    panel.Initialize(std::move(more));
    if (panel.IsWorking()) panel.Select();
}

/// A stock of 200 materials and 100 buildings opens again, at its goods (0) or its buildings (1), up to the end of that
/// frame. The budget is 16 ms. `grown` counts the objects that have come since the second opening.
void ReopenTheStock(benchmark::State& state) {
    MeasuredGame game;
    game.Play("do give 9 50 101 50 26 50 109 50 114 50 57 50 81 50");
    const auto open = [&] {
        const double began = MeasuredGame::ProcessorSeconds();
        StockV3Window::Params params;
        params.Section = StockSection(state.range(0));
        WindowManager::AddUnique<StockV3Window>(WindowPriority::High, params);
        double seconds = MeasuredGame::ProcessorSeconds() - began;
        while (!WindowManager::IsWindowOpen<StockV3Window>()) seconds += game.Frame().Seconds;
        const double filling = MeasuredGame::ProcessorSeconds();
        FillUpMaterials(*WindowManager::Get<StockV3Window>(), 200);
        seconds += MeasuredGame::ProcessorSeconds() - filling;
        seconds += game.Frame().Seconds;
        game.Play("do close StockV3Window ; wait gone StockV3Window");
        return seconds;
    };
    const auto objects = [] {
        return WindowManager::Get<StockV3Window>()->GetObject().AllBelow<RectTransform>(true).size();
    };
    open();
    open();
    const std::size_t before = objects();
    for (auto _ : state) state.SetIterationTime(open());
    state.counters["grown"] = double(objects() - before);
}
BENCHMARK(ReopenTheStock)->Arg(0)->Arg(1)->UseManualTime()->Iterations(100)->Unit(benchmark::kMillisecond);

}  // namespace
