#include "ui/facilities/purchase/purchase_start.h"

#include "economy/stock/stock_manager.h"
#include "engine/app/operations.h"
#include "ui/facilities/purchase/purchasing_elements.h"
#include "ui/facilities/purchase/purchasing_window.h"
#include "ui/facilities/purchase/unit_interaction_v3_purchasing_panel.h"
#include "ui/framework/windows/window_manager.h"

namespace {
/// For test scripts: opens the buy panel for these materials, as a window does, and spends them once the player has
/// them all.
void OfferMissing(const Words& words) {
    PurchasingWindow::Params request;
    for (const auto& [sid, count] : words.Pairs()) request.Requirements.push_back({sid, count});
    request.OnCompleted = [cost = request.Requirements] {
        if (!StockManager::Transaction().Remove({.Materials = cost})) Log::Error("what was bought cannot be spent");
    };
    WindowManager::AddUnique<PurchasingWindow>(WindowPriority::OverOtherWindows, std::move(request));
}
}  // namespace

void StartPurchaseWindows() {
    ComponentTypes& types = ComponentTypes::Get();
    types.Register<PurchasingWindow>();
    types.Register<UnitInteractionV3PurchasingPanel>();
    types.Register<PurchasingItemElement>();
    types.Register<PurchasingBuyEverythingElement>();
    Operations::Get().AddAction("offer-missing SID COUNT...", OfferMissing);
}
