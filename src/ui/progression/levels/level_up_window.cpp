/*
 * Passes loading, opening, refreshing and closing on to the panel, which holds the content.
 * Initialize closes the window at once if no reward is due, and Refresh leaves a closing window
 * alone.
 */
#include "ui/progression/levels/level_up_window.h"

#include "economy/stock/stock_manager.h"
#include "ui/progression/levels/level_up_panel.h"

Routine LevelUpWindow::LoadDependency(Ref<Params>) {
    return _panel->LoadDependency(AssetKey());
}

void LevelUpWindow::Initialize(Params*) {
    if (!StockManager::Levels().Experience().IsRewardDue()) return CleanUp();
    _panel->Initialize();
}

void LevelUpWindow::Refresh() {
    if (ActiveSelf() && !IsClosing()) _panel->Reinitialize();
}

void LevelUpWindow::OnCleanUp() {
    _panel->CleanUp();
}

void LevelUpWindow::Describe(Fields<LevelUpWindow>& f) {
    f.Base<IWindow>();
    f("panel", &LevelUpWindow::_panel);
}
