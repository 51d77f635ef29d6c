/*
 * Shows the board of orders and a sheet for the chosen one. Initialize rebuilds the cells from the
 * order table and then chooses an order; a tap on a cell leads to the same OrderSelect, which
 * switches the sheet between its active, skipped and empty panels. The choice is kept as a number
 * and looked up in the table at each use, because orders can go while the window is open. The
 * buttons change the table and leave the redrawing to the window.
 */
#include "ui/facilities/orders/order_table_grid_panel.h"

#include "activities/order_table_manager.h"
#include "economy/stock/stock_manager.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/pictures.h"
#include "foundation/lookups/texts.h"
#include "ui/facilities/building/widgets/speed_up_button.h"
#include "ui/facilities/orders/order_cell.h"
#include "ui/facilities/purchase/purchasing_window.h"
#include "ui/framework/elements/countdown.h"
#include "ui/framework/fields/field_panels.h"
#include "ui/framework/windows/closer_of_window.h"

void OrderTableGridPanel::Describe(Fields<OrderTableGridPanel>& f) {
    using P = OrderTableGridPanel;
    f("cells", &P::_orderCells);
    f("picture", &P::_rightPanelIcon);
    f("activePanel", &P::_activePanel);
    f("skippedPanel", &P::_skippedPanel);
    f("emptyPanel", &P::_emptyPanel);
    f("client", &P::_personageName);
    f("requirements", &P::_requirePanel);
    f("timer", &P::_timerText);
    f("speedUp", &P::_speedUp);
    f.Method("OnDeliver", &P::OnDeliver);
    f.Method("OnSkip", &P::OnSkip);
}

void OrderTableGridPanel::Initialize() {
    // Cells are cleaned before they return to the pool, so that none keeps a running countdown or
    // a watch on the stock.
    for (const auto& cell : _orderCells.InUse()) cell->CleanUp();
    _orderCells.ReturnAll();
    const auto& table = OrderTableManager::Mediator();
    const std::vector<ActiveOrder>& orders = table.ActiveOrders();
    // The callback captures the order's number by value, since a reference into the list could be
    // out of date by the time of the tap.
    for (const ActiveOrder& order : orders)
        _orderCells.Take(order.Number).Initialize(order, [this, number = order.Number] { OrderSelect(number); });
    // A chosen order that still exists stays chosen. With no orders at all, the same call shows
    // the empty panel.
    if (table.Find(_number) || orders.empty()) return OrderSelect(_number);
    // Takes the order that moved into the old place. If the order at index 2 of 5 is gone, index 2
    // now holds its successor; if it was the last, index 4 is outside the 4 that remain, and the
    // first order is chosen.
    OrderSelect(orders[_position < orders.size() ? _position : 0].Number);
}

void OrderTableGridPanel::CleanUp() {
    for (const auto& cell : _orderCells.InUse()) cell->CleanUp();
    _timerText->Stop();
    _speedUp->CleanUp();
    // Forgets the order but not its place, so the next opening chooses by _position.
    _number = 0;
}

// ---- the chosen order

void OrderTableGridPanel::OrderSelect(int number) {
    const auto cells = _orderCells.InUse();
    for (std::size_t at = 0; at < cells.size(); ++at) {
        cells[at]->SetSelected(cells[at]->Number() == number);
        // Changes on a match alone, so the place survives a call for an order that is no longer on
        // the board.
        if (cells[at]->Number() == number) _position = at;
    }
    const ActiveOrder* order = OrderTableManager::Mediator().Find(number);
    const bool isSkipped = order && order->IsSkipped();
    // Leaves the speed-up button alone while the same skipped order stays chosen: it takes two taps, and would forget
    // the first.
    const bool isSameWait = isSkipped && number == _number && _skippedPanel->IsActiveSelf();
    // The comparison with the previous number is above, so it must stay ahead of this line and of
    // the switching of the panels.
    _number = order ? number : 0;
    Purpose::Say(*_rightPanelIcon->GetObject().Parent(), _number);  // the sheet with the order's buttons
    // Also runs when the same order goes from skipped to open, so its old countdown does not run
    // on.
    if (!isSameWait) {
        _timerText->Stop();
        _speedUp->CleanUp();
    }
    _emptyPanel->SetActive(!order);
    _activePanel->SetActive(order && !isSkipped);
    _skippedPanel->SetActive(isSkipped);
    _rightPanelIcon->SetSprite(order ? OrderCell::PictureOf(*order) : PointerHelper::LoadSprite("letter"));
    if (order && !isSkipped) ShowActive(*order);
    if (isSkipped && !isSameWait) ShowSkipped(*order);
}

void OrderTableGridPanel::ShowActive(const ActiveOrder& order) {
    const auto* client = OrderTableManager::Mediator().ClientOf(order);
    _personageName->SetText(client ? PointerHelper::LoadLocale(client->Name) : "");
    RequirePanel::Params needs;
    for (const auto& [sid, amount] : order.Needed()) {
        RequireIconField::RequireParams& need = needs.IconsPrams.emplace_back();
        need.Sid = sid;
        need.Count = StockManager::Data().Count(sid);
        need.Require = amount;
    }
    _requirePanel->InitialInitialize();
    _requirePanel->Initialize(needs);
}

void OrderTableGridPanel::ShowSkipped(const ActiveOrder& order) {
    _timerText->Run(order.SkipTime);
    // Both callbacks ask the table by number each time, because the order may be gone when the
    // button calls them.
    _speedUp->Initialize([number = order.Number] { return OrderTableManager::Mediator().SecondsLeft(number); },
                         [number = order.Number] { OrderTableManager::Mediator().SpeedUp(number); });
}

// ---- the buttons

void OrderTableGridPanel::OnDeliver() {
    const ActiveOrder* order = OrderTableManager::Mediator().Find(_number);
    if (!order) return;
    PurchasingWindow::Params request;
    request.Requirements = order->Needed();
    // One material without game data stops the delivery before the purchase window gets the
    // request.
    for (const auto& [sid, amount] : request.Requirements)
        if (!AdminDataHelper::GetMaterialData(sid)) return;
    request.OnSearch = CloserOfWindow(*this);
    // When goods are missing, the delivery ends here. The request has no OnCompleted, so buying
    // them does not deliver the order by itself.
    if (!PurchasingWindow::CheckStock(std::move(request))) return;
    // Closing the window runs CleanUp, which sets _number to 0, so the number is copied first.
    const int number = _number;
    CloserOfWindow (*this)();
    OrderTableManager::Mediator().DeliverOrder(number);
}

void OrderTableGridPanel::OnSkip() {
    // Nothing is redrawn here, since the window refreshes both pages when the orders change.
    OrderTableManager::Mediator().SkipOrder(_number);
}
