/*
 * Stands between the window system, the sections and the `SidePanel`, to which it hands the work
 * on tabs and sections. Opening passes the wanted section to `LoadDependency` and the offer to
 * `Initialize`; `OnClosed` ends with the side panel's `CleanUp`. The window itself handles the
 * dashboard of counters and the blur layer.
 */
#include "ui/main/navigation/navigation_window.h"

#include "ui/framework/effects/background_blur_renderer.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/main_dashboard_panel.h"
#include "ui/main/main_interface_window.h"
#include "ui/main/navigation/side_panel.h"

void NavigationWindow::Describe(Fields<NavigationWindow>& f) {
    f.Base<IWindow>();
    f("sidePanel", &NavigationWindow::_sidePanel);
    f("blur", &NavigationWindow::_backgroundBlurRenderer);
}

Routine NavigationWindow::LoadDependency(Ref<Params> params) {
    // The window may be opened without parameters: it then loads `Default`, and `Initialize`
    // passes on offer 0.
    return _sidePanel->LoadDependency(params ? params->Section : SidePanelService::Sections::Default);
}

void NavigationWindow::Initialize(Params* params) {
    SetCurrencyDashboardActive(false);  // first, since the section may show counters of its own
    _sidePanel->Initialize(params ? params->OfferId : 0);
}

void NavigationWindow::OnCleanUp() {
    if (auto* screen = WindowManager::Get<MainInterfaceWindow>()) screen->RecountNotification();
}

void NavigationWindow::OnClosed() {
    _sidePanel->CleanUp();
}

void NavigationWindow::RefreshButtons() {
    _sidePanel->RefreshButtons();
}

void NavigationWindow::SetCurrencyDashboardActive(bool active) {
    constexpr int RoomForCloseButton = 170;
    MainDashboardPanel::Params params;
    // When `active` is false the parameters go out as constructed; the other case sets
    // `TopRightParams`, leaving room for the close button.
    if (active) params.TopRightParams = {.IsIndicatorsButtonActive = false, .IndentionInWidth = RoomForCloseButton};
    ArrangeDashboard(std::move(params));
}

void NavigationWindow::ArrangeDashboard(MainDashboardPanel::Params params) {
    UISystem::MainDashboardPanel()->Initialize(*this, std::move(params));
}

void NavigationWindow::ActivateBlur() {
    _backgroundBlurRenderer->SmoothBlurTargetRenderTexture();
    ShowBlur(true);
}

void NavigationWindow::DisableBlur() {
    ShowBlur(false);
}

void NavigationWindow::ShowBlur(bool isShown) {
    CanvasGroup& group = *_backgroundBlurRenderer->Get<CanvasGroup>();
    // The flag serves as the alpha, 1 or 0. Blocking pointers goes with it, as a layer that is
    // merely transparent could still catch taps meant for the hub.
    group.SetAlpha(isShown);
    group.BlocksPointers = isShown;
}

void NavigationWindow::SetForcedEnabled(bool value) {
    _sidePanel->SetForcedEnabled(value);
}

void NavigationWindow::SetSmoothEnabled(bool value) {
    _sidePanel->SetSmoothEnabled(value);
}

void NavigationWindow::SetCleanUpLocked(bool value) {
    _sidePanel->SetCleanUpLocked(value);
}
