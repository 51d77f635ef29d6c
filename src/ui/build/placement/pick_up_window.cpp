#include "ui/build/placement/pick_up_window.h"

#include "interaction/rearranging.h"
#include "placement/pick_up_manager.h"
#include "ui/build/placement/cleaning_territory_panel.h"
#include "ui/build/placement/placement_mode_panel.h"
#include "ui/framework/dialog/simple_dialog_panel.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/shows_world.h"
#include "ui/main/main_dashboard_panel.h"

Routine PickUpWindow::LoadDependency(Ref<Params>) {
    return _simpleDialogPanel->LoadDependency();
}

void PickUpWindow::Initialize(Params*) {
    UISystem::PlacementModePanel()->FinishFilled();
    UISystem::PlacementModePanel()->BringUnitIntoView();
    // Checks the building's place again when other buildings change, since workers may fell the trees that stand in its
    // way.
    ShowsWorld(*this, {Shown::Buildings}, [this] {
        PickUpManager::CheckUnitSquare();
        _panelCleaning->Refresh();
    });
    Show();
}

void PickUpWindow::Show() {
    RearrangingWindow::Show();
    const auto close = [this] { OnClose(); };
    UISystem::MainDashboardPanel()->Initialize(
        *this, {.TopLeftParams = MainDashboardTopLeftPanel::Params(),
                .TopRightParams = {
                    {.IsIndicatorsButtonActive = false, .IsCrossButtonActive = true, .CrossButtonCallback = close}}});
}

void PickUpWindow::OnClose() {
    if (_panelCleaning->IsOpened()) return HideCleaningPanel();
    CleanUp();
}

void PickUpWindow::OnCleanUp() {
    _panelCleaning->DefaultReset();
    _simpleDialogPanel->ReleaseDependency();
    // A placement that is still going on ends with the window, whether the player or the game has closed it.
    if (Rearranging::IsPlacement()) UISystem::PlacementModePanel()->CancelAction();
}

void PickUpWindow::ShowCleaningPanel() {
    _panelCleaning->Initialize();
}
void PickUpWindow::HideCleaningPanel() {
    _panelCleaning->HideAnimation();
}

void PickUpWindow::Describe(Fields<PickUpWindow>& f) {
    f.Base<IWindow>();
    f("panelCleaning", &PickUpWindow::_panelCleaning);
    f("simpleDialogPanel", &PickUpWindow::_simpleDialogPanel);
    f.Method("OnClose", &PickUpWindow::OnClose);
    f.Method("HideCleaningPanel", &PickUpWindow::HideCleaningPanel);
}
