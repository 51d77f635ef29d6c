/*
 * Decides what the dashboard's halves show: the topmost window's own arrangement, default
 * parameters if it has none, or nothing if it wants no dashboard. Window events set the topmost
 * window, Initialize stores arrangements, and both lead to Arrange, which does nothing before the
 * first set-up.
 */
#include "ui/main/main_dashboard_panel.h"

#include "foundation/lookups/raw_type_constants.h"
#include "ui/framework/windows/window_manager.h"

void MainDashboardPanel::Describe(Fields<MainDashboardPanel>& f) {
    f("topLeft", &MainDashboardPanel::_topLeft);
    f("topRight", &MainDashboardPanel::_topRight);
    f("stock", &MainDashboardPanel::_stock);
    f("friend", &MainDashboardPanel::_friend);
}

void MainDashboardPanel::InitialInitialize() {
    // Must come first, since Refresh and Arrange return at once without it.
    _isSetUp = true;
    GetObject().SetActive(true);
    _topRight->InitialInitialize();
    _topLeft->InitialInitialize();
    Refresh();

    WindowManager::ShowWindowEvent().Subscribe(this, [this](const WindowQueue& shown) { WindowCallback(&shown); });
    WindowManager::CloseWindowEvent().Subscribe(this, [this](const WindowQueue* topmost) { WindowCallback(topmost); });
    // Windows that opened before the subscription were not heard, so the last opened one is taken
    // up here.
    if (const auto& opened = WindowManager::OpenedWindows(); !opened.empty()) WindowCallback(opened.back().get());
}

void MainDashboardPanel::Refresh() {
    if (!_isSetUp) return;
    _topRight->BindToWorld();
    _topLeft->BindToWorld();
    Arrange();  // another save may have other halves unlocked
    _topRight->RefreshAllIndicators();
    _topLeft->RefreshAllIndicators();
}

void MainDashboardPanel::Initialize(const IWindow& window, Params params) {
    // Stored even if the window is not topmost yet; the callback that makes it so applies the
    // arrangement.
    _arrangements[&window] = std::move(params);
    if (_topmost.Get() == &window) Arrange();
}

void MainDashboardPanel::WindowCallback(const WindowQueue* topmost) {
    // The keys are plain pointers that are followed here, so an entry has to go while its window
    // still exists.
    std::erase_if(_arrangements, [](const auto& one) { return !one.first->ActiveInHierarchy(); });
    // With no window on top, the last arrangement stays as it is.
    if (!topmost || !topmost->Window) return;
    _topmost = topmost->Window;
    Arrange();
}

void MainDashboardPanel::Arrange() {
    if (!_isSetUp) return;
    if (_topmost && !_topmost->IsShowDashboard()) {
        _topLeft->Hide();
        _topRight->Hide();
        return;
    }
    const auto wanted = _arrangements.find(_topmost.Get());
    // The default gives both halves parameters, whereas an arrangement that leaves one out hides
    // that half.
    const Params params = wanted == _arrangements.end()
                              ? Params{MainDashboardTopLeftPanel::Params(), MainDashboardTopRightPanel::Params()}
                              : wanted->second;
    const auto arrange = [](auto& half, const auto& its) {
        if (!its) return half.Hide();
        half.Initialize(*its);
        half.Show();
    };
    arrange(*_topLeft, params.TopLeftParams);
    arrange(*_topRight, params.TopRightParams);
}

// The left half is asked before the right one, and a null anchor means that the half has no place
// for this sid.
Object& MainDashboardPanel::GetAnchorForSid(int sid) const {
    if (Object* anchor = _topLeft->AnchorOf(sid)) return *anchor;
    if (Object* anchor = _topRight->AnchorOf(sid)) return *anchor;
    return IsProfileElement(sid) ? *_friend : *_stock;
}

bool MainDashboardPanel::IsProfileElement(int sid) {
    using namespace RawTypeConstants;
    return sid != 0 && (isFrame(sid) || isAvatar(sid) || isBanner(sid));
}
