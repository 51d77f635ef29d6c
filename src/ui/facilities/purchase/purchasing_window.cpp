/*
 * Checks a cost against the stock and, when something is missing, opens a window that leaves the
 * selling to its buy panel. `Initialize` wraps the request's completion so that the window closes
 * behind it, and `HideAnimation` holds the window until the panel has slid out.
 */
#include "ui/facilities/purchase/purchasing_window.h"

#include "economy/stock/stock_manager.h"
#include "engine/core/log.h"
#include "ui/facilities/purchase/unit_interaction_v3_purchasing_panel.h"
#include "ui/framework/windows/window_manager.h"

bool PurchasingWindow::CheckStock(Params request) {
    if (StockManager::Check().IsEnough(request.Requirements)) return true;
    WindowManager::AddUnique<PurchasingWindow>(WindowPriority::OverOtherWindows, std::move(request));
    return false;
}

Routine PurchasingWindow::LoadDependency(Ref<Params>) {
    return _purchasingPanel->LoadDependency();
}

void PurchasingWindow::InitialInitialize() {
    _purchasingPanel->InitialInitialize();
}

void PurchasingWindow::Initialize(Params* params) {
    if (!params) {
        Log::Error("Purchasing opened without params");
        return CleanUp();
    }
    Params request = *params;
    request.OnCompleted = [this, callers = params->OnCompleted] {
        if (callers) callers();
        // The caller's callback may already have closed this window, so it is closed here only if
        // it is still active.
        if (ActiveSelf()) CleanUp();
    };
    _purchasingPanel->IsHaveWindow = true;
    _purchasingPanel->Initialize(request);
    // False means that the bank has opened instead, and no empty window should stay behind.
    if (!_purchasingPanel->Reinitialize(std::move(request))) CleanUp();
}

void PurchasingWindow::HideAnimation(std::function<void()> done) {
    const auto end = [this, done = std::move(done)] {
        _purchasingPanel->ReleaseDependency();
        done();
    };
    // Read before `Hide`, which resets it. A panel that is not shown drops its callback, so `end`
    // is then called directly, or the window would never finish closing.
    const bool slidesOut = _purchasingPanel->IsShown();
    _purchasingPanel->Hide(end);
    _purchasingPanel->CleanUp();
    if (!slidesOut) end();
}

void PurchasingWindow::Describe(Fields<PurchasingWindow>& f) {
    f.Base<IWindow>();
    f("purchasingPanel", &PurchasingWindow::_purchasingPanel);
    f("isNeedDisableCameraComponent", &PurchasingWindow::_isNeedDisableCameraComponent);
}
