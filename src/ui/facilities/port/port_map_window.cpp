/*
 * Leads the player from the map to the port, on to the quay with a vehicle's boxes, and then to a
 * single box. `_currentPanel` holds the place in this chain, and its numeric order matters: the
 * close button counts it down, the dashboard receives it as the number of pages back, and Refresh
 * compares it. OpenPanel shows the panel and fills it from the chosen destination and vehicle, so
 * callers store those first.
 */
#include "ui/facilities/port/port_map_window.h"

#include "activities/port_manager.h"
#include "activities/transition_map_controller.h"
#include "economy/audio/audio_manager.h"
#include "engine/ui/label.h"
#include "foundation/lookups/texts.h"
#include "tutorial/tutorial_port_state.h"
#include "ui/facilities/port/delivery_panel.h"
#include "ui/facilities/port/port_window_panel.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/shows_world.h"
#include "ui/main/main_dashboard_panel.h"
#include "world/world_manager.h"

void PortMapWindow::Describe(Fields<PortMapWindow>& f) {
    f.Base<IWindow>();
    f("header", &PortMapWindow::_header);
    f("mapHint", &PortMapWindow::_mapHint);
    f("mapWords", &PortMapWindow::_mapWords);
    f("portPanel", &PortMapWindow::_portPanel);
    f("deliveryPanel", &PortMapWindow::_deliveryPanel);
    f("atlas", &PortMapWindow::_atlasAddress);
}

Routine PortMapWindow::LoadDependency(Ref<Params>) {
    const Atlas* atlas = co_await AddressableManager::LoadAtlas(&_atlasAddress, AssetKey());
    _atlas = atlas;
}

void PortMapWindow::Initialize(Params*) {
    ShowsWorld(*this, {Shown::Port, Shown::Stock}, [this] { Refresh(); });
    // Undoes HideWords, which hides the header's parent; OpenPanel brings back the map hint.
    _header->GetObject().Parent()->SetActive(true);
    OpenPanel(Panel::None);
}

void PortMapWindow::Refresh() {
    ShowWords();
    if (_currentPanel == Panel::PortView) _portPanel->Refresh(_chosenDestination);
    // Covers both stages of the quay, which relies on their coming after PortView in the enum.
    if (_currentPanel > Panel::PortView) _deliveryPanel->Refresh();
}

void PortMapWindow::HideWords() {
    _header->GetObject().Parent()->SetActive(false);
    _mapHint->SetActive(false);
}

void PortMapWindow::Show() {
    if (!IsClosing()) TransitionMapController::ReleaseCamera();
}

void PortMapWindow::ArrangeDashboard() {
    UISystem::MainDashboardPanel()->Initialize(
        *this, {.TopLeftParams = {{.IsExperienceEnable = false, .IsHappyEnable = false, .IsTechnoEnable = false}},
                .TopRightParams = {{.IsFoodActive = false,
                                    .IsCrossButtonActive = true,
                                    .PagesBack = int(_currentPanel),
                                    .CrossButtonCallback = [this] { OnCloseButtonClick(); }}}});
}

void PortMapWindow::OnCleanUp() {
    // A Refresh that comes while the window fades then leaves the port and delivery panels alone.
    _currentPanel = Panel::None;
    TransitionMapController::DisableMap();
}

/// Cleans up the quay, on which vehicles are loaded, only when the window has faded: it is seen until then.
void PortMapWindow::OnClosed() {
    _deliveryPanel->CleanUp();
}

// ---- panels

void PortMapWindow::OpenPanel(Panel panel) {
    // Set first, because ArrangeDashboard and ShowWords read it.
    _currentPanel = panel;
    _mapHint->SetActive(panel == Panel::None);
    _portPanel->GetObject().SetActive(panel == Panel::PortView);
    _deliveryPanel->GetObject().SetActive(panel == Panel::DeliveryView || panel == Panel::CargoView);
    ArrangeDashboard();
    ShowWords();
    if (panel == Panel::None) TransitionMapController::InitDelivaryPath();
    if (panel == Panel::PortView) _portPanel->Initialize(_chosenDestination);
    // CargoView has no step here, since it also needs a box index; FocusOnBox fills it after this
    // method returns.
    if (panel == Panel::DeliveryView) _deliveryPanel->OpenUnitView(_chosenUnitId, _chosenDestination);
}

void PortMapWindow::ShowWords() {
    using PointerHelper::LoadLocale;
    // The port panel has two headers, one for the world the player is in and one for any other
    // destination.
    const bool isHere = _chosenDestination == WorldManager::CurrentWorldName();
    const char* port = isHere ? "flash:1610550802" : "flash:1608656934";
    _header->SetText(LoadLocale(_currentPanel == Panel::None       ? "flash:1608656236"
                                : _currentPanel == Panel::PortView ? port
                                                                   : "flash:1608657191"));
    _mapWords->SetText(LoadLocale(PortManager::Service().HasArrival() ? "port:unload" : "port:choose_world"));
}

// Each click goes one panel back, from CargoView to DeliveryView, then PortView, then the map;
// only from the map does it close the window.
void PortMapWindow::OnCloseButtonClick() {
    if (_currentPanel == Panel::None)
        CleanUp();
    else
        OpenPanel(Panel(int(_currentPanel) - 1));
}

void PortMapWindow::OpenDeliveryTo(WorldName world) {
    _chosenDestination = world;
    OpenPanel(Panel::PortView);
}

void PortMapWindow::VievDeliveryUnit(const DeliveryUnitSave& relation) {
    const std::string id = relation.Id;  // listing the vehicles may move their records
    OpenDeliveryTo(relation.Destination);
    // Comes after OpenDeliveryTo, which initializes the port panel for this destination.
    _portPanel->HighliteUnit(id);
}

void PortMapWindow::PrepareDeliveryUnit(std::string id) {
    // Stored before OpenPanel, which hands it to the quay.
    _chosenUnitId = std::move(id);
    OpenPanel(Panel::DeliveryView);
}

void PortMapWindow::FocusOnBox(int index) {
    OpenPanel(Panel::CargoView);
    // Has to follow OpenPanel, which makes the delivery panel active, and works with the boxes
    // that DeliveryView took from the pool.
    _deliveryPanel->OpenBoxView(_chosenDestination, _chosenUnitId, index);
}

void PortMapWindow::SentDelivery() {
    // Sending counts only from the row of boxes; a call that comes while another panel is open
    // does nothing.
    if (_currentPanel != Panel::DeliveryView) return;
    const bool isSent = PortManager::Service().SendDelivery(_chosenDestination, _chosenUnitId);
    if (isSent) AudioManager::SfxPlayer.Play("Success");
    // After a failure the same view is opened again, which prepares the delivery and shows its
    // price anew.
    OpenPanel(isSent ? Panel::PortView : Panel::DeliveryView);
}

void PortMapWindow::SetTutorialState(TutorialPortState state, std::function<void()> nextStep) {
    if (state == TutorialPortState::SelectEngine) return _portPanel->PointAtFirstCard(std::move(nextStep));
    // The send button belongs to the row of boxes, so the tutorial first goes back one panel, from
    // the single box to the row.
    if (state == TutorialPortState::SendClick && _currentPanel == Panel::CargoView) OnCloseButtonClick();
    _deliveryPanel->SetTutorialState(state, std::move(nextStep));
}
