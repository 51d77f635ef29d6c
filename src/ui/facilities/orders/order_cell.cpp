/*
 * Draws one order on the board, either with its rewards or, when skipped, with a countdown. The
 * cell keeps the order's number and not the order, and looks it up again whenever the check mark
 * is refreshed. An open order also watches the stock. CleanUp ends the countdown and the watch,
 * and is needed before the cell is used for another order.
 */
#include "ui/facilities/orders/order_cell.h"

#include "activities/order_table_manager.h"
#include "economy/stock/stock_manager.h"
#include "foundation/lookups/constant_lists.h"
#include "foundation/lookups/pictures.h"
#include "foundation/text/object_extensions.h"
#include "ui/framework/elements/countdown.h"
#include "world/world_manager.h"

void OrderCell::Describe(Fields<OrderCell>& f) {
    f("picture", &OrderCell::_picture);
    f("coinIcon", &OrderCell::_iconFirst);
    f("coins", &OrderCell::_materialCountFirst);
    f("experienceIcon", &OrderCell::_iconSecond);
    f("experience", &OrderCell::_materialCountSecond);
    f("timer", &OrderCell::_timerText);
    f("check", &OrderCell::_check);
    f("outline", &OrderCell::_outline);
    f("activeView", &OrderCell::_activeView);
    f("skippedView", &OrderCell::_skippedView);
    f.Method("OnSelect", &OrderCell::OnSelect);
}

const Sprite* OrderCell::PictureOf(const ActiveOrder& order) {
    if (order.IsSkipped()) return IconHelper::LoadIcon(ListConstant::Stopwatch);
    const auto* client = OrderTableManager::Mediator().ClientOf(order);
    // The result is null when the order's client is not found.
    return client ? PointerHelper::LoadSprite(client->Avatar, AtlasPackingTag::IC) : nullptr;
}

void OrderCell::Initialize(const ActiveOrder& order, std::function<void()> cellSelect) {
    _number = order.Number;
    _cellSelect = std::move(cellSelect);
    _picture->SetSprite(PictureOf(order));
    _activeView->SetActive(!order.IsSkipped());
    _skippedView->SetActive(order.IsSkipped());
    RefreshCheck();
    // The rewards and the watch on the stock are for open orders, so a skipped one is finished
    // here.
    if (order.IsSkipped()) return _timerText->Run(order.SkipTime);

    _iconFirst->SetSprite(IconHelper::LoadIcon(WorldManager::WorldData().Constant.Coins));
    _materialCountFirst->SetText(ObjectExtensions::Abbreviate(order.CoinReward));
    _iconSecond->SetSprite(IconHelper::LoadIcon(StockManager::Experience));
    _materialCountSecond->SetText(ObjectExtensions::Abbreviate(order.ExpirienceReward));
    // The callback ignores its argument and checks the whole order again, since an order can need
    // several materials.
    _stock.Begin(*this, [this](int) { RefreshCheck(); });
}

void OrderCell::CleanUp() {
    // Without the callback, a tap on a cell that is no longer in use does nothing.
    _cellSelect = {};
    _timerText->Stop();
    _stock.End();
}

void OrderCell::RefreshCheck() {
    const ActiveOrder* order = OrderTableManager::Mediator().Find(_number);
    // The order may be gone since the cell was filled; the check mark is then hidden.
    _check->SetActive(order && OrdersTableMediator::CanBeFilled(*order));
}

void OrderCell::OnSelect() {
    if (_cellSelect) _cellSelect();
}
