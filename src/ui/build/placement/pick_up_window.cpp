#include "ui/build/placement/pick_up_window.h"

#include <utility>

#include "placement/quiet_world.h"
#include "ui/build/placement/cleaning_territory_panel.h"
#include "ui/build/placement/placement_mode_panel.h"
#include "ui/build/placement/transform_mode_service.h"
#include "ui/build/placement/transform_mode_window.h"
#include "ui/framework/dialog/simple_dialog_panel.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/main_dashboard_panel.h"

Routine PickUpWindow::LoadDependency(Ref<Params>) {
    return _simpleDialogPanel->LoadDependency();
}

void PickUpWindow::Initialize(Params*) {
    QuietWorld::Set(true);
    UISystem::PlacementModePanel()->FinishFilled();
    Show();
}

void PickUpWindow::Show() {
    RearrangingWindow::Show();
    const auto close = [this] { OnClose(); };
    UISystem::MainDashboardPanel()->Initialize(
        {.TopLeftParams = MainDashboardTopLeftPanel::Params(),
         .TopRightParams = {
             {.IsIndicatorsButtonActive = false, .IsCrossButtonActive = true, .CrossButtonCallback = close}}});
}

void PickUpWindow::OnClose() {
    if (_panelCleaning->IsOpened()) return HideCleaningPanel();
    UISystem::PlacementModePanel()->CancelAction();
    if (ActiveSelf()) CleanUp();
}

void PickUpWindow::OnCleanUp() {
    _panelCleaning->DefaultReset();
    _simpleDialogPanel->ReleaseDependency();
    UISystem::MainDashboardPanel()->CleanUp();
    TransformModeService& editMode = TransformModeService::Instance();
    editMode.IsUnitPicked = false;
    if (std::exchange(editMode.NeedBackToWindow, false))
        WindowManager::AddUnique<TransformModeWindow>(WindowPriority::High);
    else
        QuietWorld::Set(false);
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
