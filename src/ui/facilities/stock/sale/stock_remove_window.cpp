/*
 * Wraps the panel that sells a material in a dialog: a finished sale, like the dashboard's
 * callback, ends in `CleanUp`, and `OnCleanUp` cleans up the panel.
 */
#include "ui/facilities/stock/sale/stock_remove_window.h"

#include "ui/facilities/stock/sale/stock_remove_panel.h"
#include "ui/framework/ui_system.h"
#include "ui/main/main_dashboard_panel.h"

void StockRemoveWindow::Initialize(Params* params) {
    // Without params there is no material to sell.
    if (!params) return CleanUp();
    _removePanel->Initialize(params->Sid, params->MaxValue, [this] { CleanUp(); });
    _dialogPanel->Show();
    UISystem::MainDashboardPanel()->Initialize(*this, MainDashboardPanel::ForStock([this] { CleanUp(); }));
}

void StockRemoveWindow::OnCleanUp() {
    _removePanel->CleanUp();
}

void StockRemoveWindow::Describe(Fields<StockRemoveWindow>& f) {
    f.Base<DialogWindow>();
    f("removePanel", &StockRemoveWindow::_removePanel);
}
