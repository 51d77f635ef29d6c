/*
 * Opens one barter market's exchange and leaves the offer itself to the panel. Initialize keeps
 * the house, which later steps read even after the window has closed. A visit to the upgrade
 * closes this window but leaves two subscriptions behind: the end of the upgrade window brings it
 * back, and the start of a search gives that up.
 */
#include "ui/facilities/houses/swap_window.h"

#include "progression/search_action_helper.h"
#include "progression/search_system.h"
#include "ui/facilities/building/unit_interaction_v3_window.h"
#include "ui/facilities/houses/swap_window_panel.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/main_dashboard_panel.h"

Routine SwapWindow::LoadDependency(Ref<Params>) {
    return _panel->LoadDependency(AssetKey());
}

void SwapWindow::Initialize(Params* params) {
    _house = params ? params->UnitBase : nullptr;
    // The panel reads the current swap without a check, so a house without an offer must not reach
    // it.
    if (!_house || !SwapWindowService::HasOffer(*_house)) return CleanUp();
    _panel->Initialize(*_house, [this] { CleanUp(); });
}

void SwapWindow::Show() {
    UISystem::MainDashboardPanel()->Initialize(
        *this,
        {.TopRightParams = {
             {.IsCoinActive = false, .IsFoodActive = false, .IsCrossButtonActive = true, .CrossButtonCallback = [this] {
                  CleanUp();
              }}}});
}

void SwapWindow::OnCleanUp() {
    _panel->CleanUp();
}

void SwapWindow::OnUpgradeButtonClick() {
    CleanUp();
    if (!_house) return;
    SearchActionHelper::OpenUnitInteractionWindowOnUpgradePanel(*_house);
    auto* window = WindowManager::Get<UnitInteractionV3Window>();
    if (!window) return;
    window->OnCloseWindow.Subscribe(this, [this] { Reopen(); });
    SearchSystem::OnSearch().Subscribe(this, [this] { StayClosed(); });
}

void SwapWindow::StayClosed() {
    // Both subscriptions end together, so whichever event comes first also cancels the other.
    SearchSystem::OnSearch().Unsubscribe(this);
    WindowManager::Get<UnitInteractionV3Window>()->OnCloseWindow.Unsubscribe(this);
}

void SwapWindow::Reopen() {
    StayClosed();
    // Asks again for an offer, because the house may have begun its upgrade meanwhile; then
    // nothing reopens.
    if (_house && SwapWindowService::HasOffer(*_house))
        WindowManager::AddQueue<SwapWindow>(WindowPriority::High, Params(*_house));
}

void SwapWindow::Describe(Fields<SwapWindow>& f) {
    f.Base<IWindow>();
    f("panel", &SwapWindow::_panel);
    f.Method("OnUpgradeButtonClick", &SwapWindow::OnUpgradeButtonClick);
}
