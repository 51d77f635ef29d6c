/*
 * Shows a price and runs the given action once the player can pay it. A tap goes through OnClick
 * to the confirmation or straight to OnConfirmed, and both end in WhenAffordable, which either
 * runs the action or leaves it with the purchasing window. The popup only places such a price over
 * a box and hides it again.
 */
#include "ui/facilities/port/port_price_view.h"

#include <algorithm>

#include "economy/stock/stock_manager.h"
#include "ui/facilities/port/port_map_window.h"
#include "ui/facilities/purchase/purchasing_window.h"
#include "ui/framework/tips/pointer_handlers.h"
#include "ui/framework/windows/window_manager.h"

void PortPriceView::Describe(Fields<PortPriceView>& f) {
    f("fields", &PortPriceView::_requireFields);
    f("confirmation", &PortPriceView::_confirmation);
    f.Method("OnClick", &PortPriceView::OnClick);
    f.Method("OnConfirmed", &PortPriceView::OnConfirmed);
}

void PortPriceView::Initialize(Cost cost, std::function<void()> process) {
    _cost = std::move(cost);
    _process = std::move(process);
    _requireFields.ReturnAll();
    // Adds up amounts of different materials, so 100 of one and 5 of another give 105. The sum is
    // 64-bit, as several large amounts could overflow an int.
    std::int64_t sum = 0;
    for (const ScriptableIntInt& need : _cost) {
        _requireFields.Take(need.Key).Initialize(need);
        sum += need.Value;
    }
    _confirmation->SetPrice(sum);
}

/// Asks for a second tap on the price if the player can pay, or else offers at once what they lack.
void PortPriceView::OnClick() {
    const bool isThere = std::ranges::all_of(
        _cost, [](const ScriptableIntInt& need) { return StockManager::Check().IsEnough(need.Key, need.Value); });
    isThere ? _confirmation->OnPointerClickEvent() : OnConfirmed();
}

void PortPriceView::OnConfirmed() {
    // The action is passed as a copy, so it may safely refill this view while it runs.
    WhenAffordable(_cost, _process);
}

void PortPriceView::WhenAffordable(const Cost& cost, std::function<void()> process) {
    PurchasingWindow::Params request;
    request.Requirements = cost;
    request.OnCompleted = process;
    // If the player goes looking for the materials instead of buying them, the port window closes.
    request.OnSearch = [] { WindowManager::Get<PortMapWindow>()->CleanUp(); };
    if (PurchasingWindow::CheckStock(std::move(request))) process();
}

// ---- over a box

void OpenBoxPricePopup::Describe(Fields<OpenBoxPricePopup>& f) {
    f("price", &OpenBoxPricePopup::_price);
    f.Method("OnCloseClick", &OpenBoxPricePopup::OnCloseClick);
}

void OpenBoxPricePopup::Initialize(Vec2 position, PortPriceView::Cost cost, std::function<void()> process) {
    GetObject().SetActive(true);
    GetObject().SetWorldPosition(position);
    _price->Initialize(std::move(cost), std::move(process));
}

void OpenBoxPricePopup::OnCloseClick() {
    GetObject().SetActive(false);
}
