/*
 * Picks the first panel that accepts the parameters and leads it through loading, showing and
 * closing. LoadDependency must run before Initialize, because it sets _panel, on which the other
 * steps rely. Without parameters or a matching panel, _panel is null and Initialize closes the
 * window.
 */
#include "ui/progression/popups/popup_window.h"

#include <algorithm>

#include "content/addressables/addressable_manager.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/closer_of_window.h"
#include "ui/main/main_dashboard_panel.h"
#include "ui/progression/popups/popup_window_panel.h"

Routine PopupWindow::LoadDependency(Ref<Params> params) {
    const auto panel = std::ranges::find_if(_panels, [&](const auto& one) { return params && one->Shows(*params); });
    _panel = panel == _panels.end() ? nullptr : panel->Get();
    if (_panel) co_await _panel->LoadDependency();
}

void PopupWindow::Initialize(Params* params) {
    // Runs before the check for null, so that the panel of an earlier opening is hidden even when
    // nothing matches.
    for (const auto& panel : _panels) panel->GetObject().SetActive(panel.Get() == _panel.Get());
    if (!_panel) return CleanUp();
    UISystem::MainDashboardPanel()->Initialize(*this, MainDashboardPanel::OnlyCross(CloserOfWindow(*this)));
    _panel->Initialize(*params);
}

void PopupWindow::OnCleanUp() {
    if (!_panel) return;
    _panel->CleanUp();
}

void PopupWindow::OnClosed() {
    if (_panel) AddressableManager::Release(_panel->AssetKey());
}

void PopupWindow::Describe(Fields<PopupWindow>& f) {
    f.Base<IWindow>();
    f("panels", &PopupWindow::_panels);
}
