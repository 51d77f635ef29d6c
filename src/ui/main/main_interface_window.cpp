/*
 * Opens and closes the main screen's panel and passes news from elsewhere on to its parts.
 * Initialize fills the panel and marks the window as just opened, so that the Show after it does
 * not fill it twice; a later Show does refill it. News goes through ReadyPanel, which gives null
 * before the set-up and during a load.
 */
#include "ui/main/main_interface_window.h"

#include <utility>

#include "economy/audio/audio_manager.h"
#include "foundation/lifecycle/play_state.h"
#include "interaction/interaction_system.h"
#include "ui/main/main_dashboard_panel.h"
#include "ui/main/screen/main_interface_panel.h"

void MainInterfaceWindow::Describe(Fields<MainInterfaceWindow>& f) {
    f.Base<IWindow>();
    f("panel", &MainInterfaceWindow::_panel);
}

void MainInterfaceWindow::InitialInitialize() {
    if (_panel) _panel->InitialInitialize();
    // Set last, so that news arriving while the panel sets itself up is ignored.
    _isSetUp = true;
}

void MainInterfaceWindow::Initialize(Params*) {
    CameraControlBase& camera = InteractionSystem::CameraControl();
    // The camera gets its usual movement and scaling back even when there is no panel.
    camera.SetMovementType(CameraMovementType::Default);
    camera.SetIsScaleBlock(false);
    _isJustOpened = true;
    if (!_panel) return;
    // Takes back what HideAnimation switched off; without it a reopened screen would not block
    // pointers.
    Get<CanvasGroup>()->BlocksPointers = true;
    _panel->Show();
    _panel->Initialize();
}

void MainInterfaceWindow::Show() {
    AudioManager::ReturnToMainTheme();
    // The exchange clears the mark in any case, so only the first Show after Initialize skips the
    // refill. A closing window is not refilled either.
    if (!std::exchange(_isJustOpened, false) && !IsClosing()) Reinitialize();
}

void MainInterfaceWindow::HideAnimation(std::function<void()> done) {
    constexpr float CloseDelay = 0.5f;
    // Each way out of this method must lead to done, or whoever closes the window would wait for
    // it forever.
    if (!_panel) return done();
    Get<CanvasGroup>()->BlocksPointers = false;  // a finger that has lifted a building goes on dragging it
    _panel->Hide();
    // On the way to another town, closes the main screen without its animation: the loading screen covers it, and it
    // must be gone when the loading screen leaves.
    if (PlayState::IsLoading()) return done();
    // Leaves the panel half a second for hiding before the closing is reported as done.
    _cleanUpSeq = Sequence().Wait(CloseDelay).Call(std::move(done)).EndWith(*this);
}

// ---- what others tell the main screen

MainInterfacePanel* MainInterfaceWindow::ReadyPanel() const {
    // News that comes too early is dropped, not kept for later.
    return _isSetUp && !PlayState::IsLoading() ? _panel.Get() : nullptr;
}

void MainInterfaceWindow::Reinitialize() {
    if (MainInterfacePanel* panel = ReadyPanel()) panel->Initialize();
}
void MainInterfaceWindow::QuestUpdates() {
    if (MainInterfacePanel* panel = ReadyPanel()) panel->MidLeft->QuestUpdates();
}
void MainInterfaceWindow::RecountNotification() {
    if (MainInterfacePanel* panel = ReadyPanel()) panel->BotCentral->RecountNotification();
}
void MainInterfaceWindow::ReloadOffersPanel() {
    if (MainInterfacePanel* panel = ReadyPanel()) panel->MidRight->Reinitialize();
}

// ---- what a tutorial points at

RectTransform& MainInterfaceWindow::ShopButton() const {
    // This and the getters below need a panel and do not ask ReadyPanel, so they also answer
    // during a load.
    return _panel->BotCentral->AreaOf(MainInterfaceElement::ShopButton);
}
RectTransform& MainInterfaceWindow::SocialButton() const {
    return _panel->BotCentral->AreaOf(MainInterfaceElement::FriendButton);
}
RectTransform& MainInterfaceWindow::TransformModeButton() const {
    return _panel->BotCentral->AreaOf(MainInterfaceElement::TransformButton);
}
RectTransform& MainInterfaceWindow::MapButton() const {
    return _panel->BotCentral->AreaOf(MainInterfaceElement::MapButton);
}
RectTransform& MainInterfaceWindow::StockButton() const {
    return _panel->BotCentral->AreaOf(MainInterfaceElement::StockButton);
}
RectTransform& MainInterfaceWindow::QuestBubbleRect() const {
    return _panel->MidLeft->QuestBubbleRect();
}
RectTransform& MainInterfaceWindow::GetRectTransformForSid(int sid) const {
    // Uses the dashboard's own test, so a frame, avatar or banner leads to the friends' button in
    // both places. A sid of 0 fails that test and gives the stock button.
    return MainDashboardPanel::IsProfileElement(sid) ? SocialButton() : StockButton();
}
