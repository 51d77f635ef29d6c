#include "ui/facilities/dialogs/dialogs_start.h"

#include "economy/stock/stock_manager.h"
#include "engine/app/operations.h"
#include "foundation/lookups/texts.h"
#include "ui/facilities/dialogs/collect_all_window.h"
#include "ui/facilities/dialogs/crowded_warehouse_window.h"
#include "ui/facilities/dialogs/remove_from_stock_search_helper_window.h"
#include "ui/framework/windows/window_manager.h"

namespace {
/// Shows the hint to sell goods from the stock, as a quest's "Find" button does.
void HintAtSale(const Words& words) {
    RemoveFromStockSearchHelperWindow::Params params;
    params.Description = PointerHelper::LoadLocale("flash:1583154449");
    params.IconFieldParams = {words.Int(0), words.Int(1)};
    WindowManager::AddUnique<RemoveFromStockSearchHelperWindow>(WindowPriority::OverOtherWindows, std::move(params));
}

/// Opens the dialog for a full warehouse, as a ship with several kinds of goods does. The player's answer has no effect
/// here.
void ReportCrowded(const Words& words) {
    CrowdedWarehouseWindow::Params params;
    for (const auto& [sid, count] : words.Pairs()) {
        const ScriptableIntInt price = StockManager::MaterialPrice().GetPrice(sid, count);
        params.Crowded.push_back({sid, count});
        params.CostOfMaterials = {price.Key, params.CostOfMaterials.Value + price.Value};
    }
    WindowManager::AddUnique<CrowdedWarehouseWindow>(WindowPriority::OverOtherWindows, std::move(params));
}
}  // namespace

void StartFacilityDialogs() {
    ComponentTypes& types = ComponentTypes::Get();
    types.Register<CrowdedWarehouseWindow>();
    types.Register<CollectAllWindow>();
    types.Register<RemoveFromStockSearchHelperWindow>();

    Operations& operations = Operations::Get();
    operations.AddAction("hint-at-sale SID COUNT", HintAtSale);
    operations.AddAction("crowded SID COUNT...", ReportCrowded);
}
