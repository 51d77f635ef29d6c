/*
 * Makes the stock's windows, panels and cards known to the engine by type and adds two operations,
 * one that opens the stock at a building and one that points at a building's card. The second
 * needs the stock to be open already, at the section that holds the card.
 */
#include "ui/facilities/stock/stock_start.h"

#include "engine/app/operations.h"
#include "ui/facilities/stock/materials/click_without_drag_handler.h"
#include "ui/facilities/stock/materials/material_stock_section_panel.h"
#include "ui/facilities/stock/sale/stock_remove_panel.h"
#include "ui/facilities/stock/sale/stock_remove_window.h"
#include "ui/facilities/stock/section_panel.h"
#include "ui/facilities/stock/stock_v3_window.h"
#include "ui/facilities/stock/units/unit_stock_section_panel.h"
#include "ui/framework/guidance/raycast_blocker.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/window_manager.h"

namespace {
/// Opens the stock at a kind of building, as a "Find" button does.
void OpenStockAt(const Words& words) {
    StockV3Window::Params params;
    // The window derives the section from this, so `Section` can keep its default.
    params.SearchId = words.Int(0);
    WindowManager::AddUnique<StockV3Window>(WindowPriority::High, params);
}

/// Points at a building's card in the stock, as the tutorial does. The player's tap ends that.
void PointInStock(const Words& words) {
    if (!WindowManager::IsWindowOpen<StockV3Window>()) throw std::runtime_error("the stock is not open");
    // Pointing blocks taps elsewhere, so the callback has to lift that block, or the stock would
    // stay locked after the tap.
    WindowManager::Get<StockV3Window>()->SetTutorialState({words.Int(0), [] { UISystem::UiRaycastBlocker().Reset(); }});
}
}  // namespace

void StartStockWindows() {
    ComponentTypes& types = ComponentTypes::Get();
    types.Register<StockV3Window>();
    types.Register<SectionPanel>();
    types.Register<MaterialStockSectionPanel>();
    types.Register<MaterialStockItem>();
    types.Register<ClickWithoutDragHandler>();
    types.Register<UnitStockSectionPanel>();
    types.Register<UnitStockItem>();
    types.Register<StockRemoveWindow>();
    types.Register<StockRemovePanel>();

    Operations& operations = Operations::Get();
    operations.AddAction("open-stock-at SID", OpenStockAt);
    operations.AddAction("point-in-stock SID", PointInStock);
}
