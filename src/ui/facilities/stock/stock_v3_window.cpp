/*
 * Switches the stock window between one panel for goods and one that serves both sections of
 * buildings. `Initialize` and the tabs meet in `ShowSection`, which deselects the panel in
 * `_currentPanel`, sets up the next one and selects it. While the window is open, changes in the
 * stock or the buildings lead to `Refresh`, which updates what is shown. `CleanUpContent` empties
 * both panels and sets `_currentPanel` to null, which makes the next opening fill the window anew.
 */
#include "ui/facilities/stock/stock_v3_window.h"

#include "economy/audio/audio_manager.h"
#include "economy/stock/stock_manager.h"
#include "foundation/debug/debug_options.h"
#include "foundation/lookups/texts.h"
#include "ui/facilities/stock/materials/material_stock_section_panel.h"
#include "ui/facilities/stock/section_panel.h"
#include "ui/facilities/stock/units/unit_stock_section_panel.h"
#include "ui/framework/animations/attention_animations.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/shows_world.h"
#include "ui/main/main_dashboard_panel.h"

Routine StockV3Window::LoadDependency(Ref<Params>) {
    co_await _sectionPanel->LoadDependency(AssetKey());
    const Sprite* background = co_await AddressableManager::LoadSprite("B_Waterfall", AssetKey());
    _backgroundImage->SetSprite(background);
}

void StockV3Window::Initialize(Params* params) {
    CleanUpContent();  // the window may have been hidden instead of closed
    _stockVolumeTitle->SetText(PointerHelper::LoadTitle(StockManager::Volume));
    _stockVolume->SetText(std::to_string(StockManager::Data().Volume()));
    _materialStockSectionPanel->Initialize();
    Params usual;
    ShowSection(params ? *params : usual);
    ShowsWorld(*this, {Shown::Stock, Shown::Buildings}, [this] { Refresh(); });
}

void StockV3Window::Refresh() {
    _stockVolume->SetText(std::to_string(StockManager::Data().Volume()));
    _materialStockSectionPanel->Refresh();
    // The hidden building panel must stay empty: it takes cards in use as the sign that its
    // buildings were seen, and would later take the mark "new" off them.
    if (_currentPanel.Get() == _unitStockSectionPanel.Get()) _unitStockSectionPanel->Refresh();
    InitializeNotificationCounters();
}

void StockV3Window::Reinitialize(Params* params) {
    if (!params || !_currentPanel || params->Section != _currentPanel->Section()) Initialize(params);
}

void StockV3Window::Show() {
    UISystem::MainDashboardPanel()->Initialize(*this, MainDashboardPanel::ForStock([this] { CleanUp(); }));
}

/// Keeps the content until the window has closed, since it is still seen while the window fades.
void StockV3Window::OnClosed() {
    CleanUpContent();
}

void StockV3Window::CleanUpContent() {
    _materialStockSectionPanel->CleanUp();
    _unitStockSectionPanel->Deselect();
    _currentPanel = nullptr;
}

// ---- sections

void StockV3Window::ChangeSection(int sectionId) {
    // Fresh params hold no `SearchId`, so a tapped tab makes no card glow.
    Params params;
    params.Section = StockSection(sectionId);
    ShowSection(params);
}

void StockV3Window::ShowSection(Params& params) {
    using enum StockSection;
    if (params.SearchId)
        params.Section = UnitStockSectionService::IsLimited(params.SearchId) ? UnitLimited : UnitUnlimited;
    if (_currentPanel && _currentPanel->Section() == params.Section) return;
    // Has to come before `SetSection`: both building sections share one panel, which on cleaning
    // up takes the mark "new" off the buildings of the section it holds then. In the other order,
    // a switch from limited to unlimited would clear marks that the player has not seen.
    if (_currentPanel) _currentPanel->Deselect();

    if (params.Section == UnitLimited || params.Section == UnitUnlimited) {
        _unitStockSectionPanel->SetSection(params.Section);
        // Written even when 0, or the card from an earlier search would glow again.
        _unitStockSectionPanel->SearchId = params.SearchId;
        _unitStockSectionPanel->IsNeedPurchaseLockedCellForUnit = params.IsNeedHighlightPurchaseLockedCellForUnit;
        _currentPanel = _unitStockSectionPanel;
    } else {
        _currentPanel = _materialStockSectionPanel;
    }
    _currentPanel->Select();
    _sectionPanel->Initialize(_currentPanel->Section());
    AudioManager::SfxPlayer.Play(DebugOptions::Current().TabChangeFx);
    // The section just left may have lost its marks, so both counts are taken again.
    InitializeNotificationCounters();
}

void StockV3Window::InitializeNotificationCounters() {
    using NotificationCounterHelper::SetNotificationCount, UnitStockSectionService::GetStockNotificationsCount;
    SetNotificationCount(*_limitedNotificationCounter, GetStockNotificationsCount(true));
    SetNotificationCount(*_unlimitedNotificationCounter, GetStockNotificationsCount(false));
}

void StockV3Window::SetTutorialState(const TutorialParams& params) {
    // Works only while the section with that card is open; otherwise the panel logs an error.
    _unitStockSectionPanel->SetTutorialState(params.Sid, params.Callback);
}

void StockV3Window::Describe(Fields<StockV3Window>& f) {
    using W = StockV3Window;
    f.Base<IWindow>();
    f("backgroundImage", &W::_backgroundImage);
    f("sectionPanel", &W::_sectionPanel);
    f("materials", &W::_materialStockSectionPanel);
    f("units", &W::_unitStockSectionPanel);
    f("stockVolume", &W::_stockVolume);
    f("stockVolumeTitle", &W::_stockVolumeTitle);
    f("limitedCounter", &W::_limitedNotificationCounter);
    f("unlimitedCounter", &W::_unlimitedNotificationCounter);
    f.Method("ChangeSection", &W::ChangeSection);
}
