#include "ui/main/main_dashboard_panel.h"

#include "foundation/lookups/raw_type_constants.h"
#include "ui/framework/windows/window_manager.h"

void MainDashboardPanel::Describe(Fields<MainDashboardPanel>& f) {
    f("topLeft", &MainDashboardPanel::_topLeft);
    f("topRight", &MainDashboardPanel::_topRight);
    f("stock", &MainDashboardPanel::_stock);
    f("friend", &MainDashboardPanel::_friend);
}

MainDashboardPanel::Params MainDashboardPanel::Defaults() {
    return {MainDashboardTopLeftPanel::Params(), MainDashboardTopRightPanel::Params()};
}

void MainDashboardPanel::InitialInitialize() {
    _isSetUp = true;
    GetObject().SetActive(true);
    _topRight->InitialInitialize();
    _topLeft->InitialInitialize();
    Refresh();

    WindowManager::ShowWindowEvent().Subscribe(this, [this](const WindowQueue& shown) { WindowCallback(&shown); });
    WindowManager::CloseWindowEvent().Subscribe(this, [this](const WindowQueue* topmost) { WindowCallback(topmost); });
    if (const auto& opened = WindowManager::OpenedWindows(); !opened.empty()) WindowCallback(opened.back().get());
}

void MainDashboardPanel::Refresh() {
    if (!_isSetUp) return;
    _topRight->BindToWorld();
    _topLeft->BindToWorld();
    Initialize(_currentParams);  // another save may have other halves unlocked
    _topRight->RefreshAllIndicators();
    _topLeft->RefreshAllIndicators();
}

void MainDashboardPanel::Initialize(Params params) {
    _currentParams = std::move(params);
    if (!_isSetUp) return;
    if (_currentParams.TopLeftParams) _topLeft->Initialize(*_currentParams.TopLeftParams);
    if (_currentParams.TopRightParams) _topRight->Initialize(*_currentParams.TopRightParams);
}

void MainDashboardPanel::Show() {
    if (_currentParams.TopRightParams) _topRight->Show();
    if (_currentParams.TopLeftParams) _topLeft->Show();
}

void MainDashboardPanel::Hide() {
    _topRight->Hide();
    _topLeft->Hide();
}

void MainDashboardPanel::WindowCallback(const WindowQueue* topmost) {
    if (!topmost || !topmost->Window) return;
    const bool isWanted = topmost->Window->IsShowDashboard();
    if (isWanted && _currentParams.TopLeftParams)
        _topLeft->Show();
    else
        _topLeft->Hide();
    if (isWanted && _currentParams.TopRightParams)
        _topRight->Show();
    else
        _topRight->Hide();
}

Object& MainDashboardPanel::GetAnchorForSid(int sid) const {
    if (Object* anchor = _topLeft->AnchorOf(sid)) return *anchor;
    if (Object* anchor = _topRight->AnchorOf(sid)) return *anchor;
    return IsProfileElement(sid) ? *_friend : *_stock;
}

bool MainDashboardPanel::IsProfileElement(int sid) {
    using namespace RawTypeConstants;
    return sid != 0 && (isFrame(sid) || isAvatar(sid) || isBanner(sid));
}
