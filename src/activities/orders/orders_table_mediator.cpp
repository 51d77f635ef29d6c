/*
 * Runs the order table of the current world on top of its save data. Loading numbers the stored
 * orders, fills free places, and subscribes to the timer, to level-ups and to midnight; unloading
 * undoes this, and a null save pointer then marks the table as closed. Delivering, skipping and
 * speeding up all end in removing an order, which draws replacements at once and tells the
 * listeners. Deliveries also count toward two presents, which start over at midnight once both
 * have been received.
 */
#include "activities/orders/orders_table_mediator.h"

#include <algorithm>

#include "activities/orders/order_draw.h"
#include "economy/account/user_manager.h"
#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "economy/formulas/formula_keeper.h"
#include "economy/saturated.h"
#include "economy/stock/stock_manager.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/design_data.h"
#include "server/time/timer.h"
#include "server/time/unix_time.h"
#include "ui/framework/windows/window_manager_helper.h"
#include "units/unit_base.h"
#include "units/units_manager.h"
#include "world/world_manager.h"

namespace {

const OrdersDataItem* OrderDataOf(WorldName world) {
    if (const auto* model = PointerHelper::LoadModel<OrdersDataModel>())
        for (const OrdersDataItem& item : model->GetAll())
            if (item.World == world && item.Enable) return &item;
    return nullptr;
}

/// Pays the player for an order, and announces the delivery. The icons fly from the post office.
void PayForOrder(const ActiveOrder& order, const UnitBase* house, const TransactionContext& context) {
    for (const ScriptableIntInt pay : {ScriptableIntInt{WorldManager::WorldData().Constant.Coins, order.CoinReward},
                                       ScriptableIntInt{StockManager::Experience, order.ExpirienceReward}}) {
        Transaction payment{.Materials = {pay}, .TransactionContext = context};
        // Without a post office the payment is still made, only without a place for the icons to
        // start from.
        if (house) payment.RewardParams = house->RewardParams();
        StockManager::Transaction().Add(payment);
    }
    EventListener::OnDataUpdate(DeliverOrderEventData(order, context.Target));
}

}  // namespace

// ---- loading and leaving a world

void OrdersTableMediator::Initialize(OrderTableSaveData& saveData) {
    // A second load would otherwise subscribe the same handlers twice.
    Unload();
    _originData = OrderDataOf(WorldManager::CurrentWorldName());
    // A world without enabled order data leaves the save pointer null, so the table reads as empty
    // and Unload has nothing to undo.
    if (!_originData) return;
    _saveData = &saveData;
    _chance = RandomSource(std::uint64_t(UnixTime::NowTime()));
    AdoptStoredOrders();
    if (UpdateOrders()) _saveData->SetDirty();
    // Refills the places of skipped orders whose wait ran out while this world was not loaded.
    FinishSkipOrders();
    // Makes up for a new day that this world has missed: new days are only announced to the player's current world.
    if (_saveData->ResetTime < UnixTime::NowTime()) ResetReward();
    Timer::OnTick().Subscribe(this, [this] { FinishSkipOrders(); });
    EventListener::DataUpdate().Subscribe(this, [this](const EventData& event) { OnLevelUp(event); });
    UnixTime::OnCrossingThroughMidnight().Subscribe(this, [this] { ResetReward(); });
    OnChanged.Raise();  // a new save may have come while the window was open
}

void OrdersTableMediator::Unload() {
    // The save pointer is set only together with the subscriptions, so null means there is nothing
    // to release.
    if (!_saveData) return;
    Timer::OnTick().Unsubscribe(this);
    EventListener::DataUpdate().Unsubscribe(this);
    UnixTime::OnCrossingThroughMidnight().Unsubscribe(this);
    _originData = nullptr;
    _saveData = nullptr;
}

/// Numbers the stored orders, and adapts them to the current design data. An order for something that no longer exists
/// can still be skipped.
void OrdersTableMediator::AdoptStoredOrders() {
    for (ActiveOrder& order : _saveData->ActiveOrders) {
        // The counter goes on from its last value instead of starting over, so a number kept from
        // before a reload does not hit a different order.
        order.Number = ++_lastNumber;
        // ClientOf falls back to the first client when the stored one is gone, and the order then
        // keeps that client for good.
        if (const auto* client = ClientOf(order)) order.ClientId = client->Id;
        for (const auto& [sid, amount] : order.Needed())
            if (!AdminDataHelper::GetMaterialData(sid)) Log::Error("an order asks for {}, which is no material", sid);
    }
}

void OrdersTableMediator::OnLevelUp(const EventData& event) {
    const auto* levelUp = event.Event == EventType::LevelUp ? event.As<TargetEventData>() : nullptr;
    // UpdateOrders must stay last in this chain, because it draws orders and may only run once the
    // other conditions hold.
    if (_saveData && levelUp && AdminDataHelper::IsExperience(levelUp->TargetId) && UpdateOrders()) Changed();
}

void OrdersTableMediator::Changed() {
    _saveData->SetDirty();
    OnChanged.Raise();
}

// ---- the table

const std::vector<ActiveOrder>& OrdersTableMediator::ActiveOrders() const {
    static const std::vector<ActiveOrder> none;
    return _saveData ? _saveData->ActiveOrders : none;
}

// The pointer leads into the vector of orders, so it holds only until an order is added or
// removed.
ActiveOrder* OrdersTableMediator::Order(int number) const {
    if (!_saveData) return nullptr;
    const auto found = std::ranges::find(_saveData->ActiveOrders, number, &ActiveOrder::Number);
    return found == _saveData->ActiveOrders.end() ? nullptr : &*found;
}

const OrdersDataItem::Personage* OrdersTableMediator::ClientOf(const ActiveOrder& order) const {
    if (!_originData || _originData->Clients.empty()) return nullptr;
    const auto& clients = _originData->Clients;
    const auto found = std::ranges::find(clients, order.ClientId, &OrdersDataItem::Personage::Id);
    return found == clients.end() ? &clients.front() : &*found;
}

bool OrdersTableMediator::UpdateOrders() {
    const auto materials = [](int sid) { return AdminDataHelper::GetMaterialData(sid); };
    OrderDraw draw(*_originData, UserManager::UserLevel(), materials, _chance);
    std::vector<ActiveOrder>& orders = _saveData->ActiveOrders;
    const std::size_t before = orders.size();
    // This is negative when the table holds more orders than the level allows; the surplus stays.
    // With room for 5 and 3 stored orders, two are drawn.
    int missing = draw.MaxForCurrentLevel() - int(before);
    if (missing < 1) return false;
    Log::Info("[Order Table] Activate orders : {}", before);
    Log::Info("[Order Table] Count of orders to Activate: {}", missing);
    for (; missing > 0; --missing) {
        // Each draw sees the orders added just before, so one refill also spreads its materials
        // and clients. A draw without a result leaves the place free until the next update.
        std::optional<ActiveOrder> order = draw.ActivateOrder(orders);
        if (order) orders.emplace_back(std::move(*order)).Number = ++_lastNumber;
    }
    Log::Info("[Order Table] Activate orders : {}", orders.size());
    return orders.size() != before;
}

// Refills before announcing, so listeners hear of the removal and the new order together. The
// number is taken by value, because the order it came from is erased here.
void OrdersTableMediator::RemoveOrder(int number) {
    std::erase_if(_saveData->ActiveOrders, [number](const ActiveOrder& order) { return order.Number == number; });
    UpdateOrders();
    Changed();
}

// ---- delivering

bool OrdersTableMediator::CanBeFilled(const ActiveOrder& order) {
    return !order.IsSkipped() && StockManager::Check().IsEnough(order.Needed());
}

bool OrdersTableMediator::DeliverOrder(int number) {
    const ActiveOrder* found = Find(number);
    if (!found || found->IsSkipped()) return false;
    const ActiveOrder order = *found;  // handlers of the payment's events may change the table
    const Units& houses = UnitsManager::GetMany.ByType(UnitClass::OrderHouseUnit);
    const UnitBase* house = houses.empty() ? nullptr : houses.front();
    const TransactionContext context{.EventType = EventType::DeliverOrder, .Target = house ? house->UnitData.SId() : 0};
    // Taking the goods is also the test whether there are enough. On failure the order stays and
    // no step is counted.
    if (!StockManager::Transaction().Remove({.Materials = order.Needed(), .TransactionContext = context})) return false;

    // RemoveOrder marks the save as changed, which covers this step too. It runs before the
    // payment, so handlers of the payment's events no longer find the order and cannot deliver it
    // again.
    _saveData->StepsToReward = Saturated(std::int64_t(_saveData->StepsToReward) + 1);
    RemoveOrder(number);
    PayForOrder(order, house, context);
    return true;
}

// ---- skipping

void OrdersTableMediator::SkipOrder(int number) {
    ActiveOrder* order = Order(number);
    if (!order || order->IsSkipped()) return;
    const int wait = OrderDraw::CalculateSkipTime(*_originData, *order);
    // Without a wait the order is replaced at once. Otherwise it stays on the table as skipped and
    // holds its place until the time is over.
    if (wait < 1) return RemoveOrder(number);
    order->SkipTime = UnixTime::NowTime() + wait;
    Changed();
}

void OrdersTableMediator::FinishSkipOrders() {
    const auto isOver = [](const ActiveOrder& order) {
        return order.IsSkipped() && order.SkipTime <= UnixTime::NowTime();
    };
    // Every removal changes the vector and may run listeners, so the search starts afresh each
    // time. New orders have a skip time of 0 and do not count as skipped, so the loop comes to an
    // end.
    while (std::ranges::any_of(ActiveOrders(), isOver))
        RemoveOrder(std::ranges::find_if(ActiveOrders(), isOver)->Number);
}

int OrdersTableMediator::SecondsLeft(int number) const {
    const ActiveOrder* order = Find(number);
    // An order that is not skipped has a skip time of 0, which lies in the past and gives 0
    // seconds.
    return order ? int(std::max<std::int64_t>(0, order->SkipTime - UnixTime::NowTime())) : 0;
}

int OrdersTableMediator::SpeedUpPrice(int number) const {
    const int seconds = SecondsLeft(number);
    return FormulaKeeper::GetPriceForSpeedUp(seconds);
}

void OrdersTableMediator::SpeedUp(int number) {
    const ActiveOrder* order = Find(number);
    if (!order || !order->IsSkipped()) return;
    // The price follows the seconds left at this moment, so it may differ from one shown earlier.
    if (StockManager::Transaction().Remove({.Materials = {{StockManager::Bucks, SpeedUpPrice(number)}}}))
        RemoveOrder(number);
    else
        WindowManagerHelper::OpenBank(StockManager::Bucks);
}

// ---- presents

std::vector<ScriptableIntInt> OrdersTableMediator::GetRewardForDay(int day) const {
    if (!_originData || (day != First && day != Second)) return {};
    return (day == First ? _originData->FirstReward : _originData->SecondReward).Sids;
}

std::vector<ScriptableIntInt> OrdersTableMediator::GetCurrentReward() const {
    return GetRewardForDay(ReceivedRewards() == First ? Second : First);
}

bool OrdersTableMediator::IsCanGetReward() const {
    // Steps are not spent on the first present, so both thresholds count from the same reset. With
    // thresholds of 5 and 10, the second present is due five deliveries after the first.
    return _originData && ((Steps() >= _originData->FirstReward.StepsToAchieve && ReceivedRewards() < First) ||
                           (Steps() >= _originData->SecondReward.StepsToAchieve && ReceivedRewards() < Second));
}

void OrdersTableMediator::ReceiveCurrentReward() {
    if (!IsCanGetReward()) return;
    // The present must be read before the count goes up, since the count decides which one is
    // current.
    const Transaction reward{.Materials = GetCurrentReward(), .IsUnlimited = true};
    ++_saveData->NumberOfReceivedReward;
    // Lets Initialize notice a midnight that passed while this world was not loaded.
    _saveData->ResetTime = UnixTime::FutureMidnight();
    Changed();
    StockManager::Transaction().Add(reward);
}

void OrdersTableMediator::ResetReward() {
    // Until the second present has been received, midnight changes nothing, and the steps carry
    // over to the next day.
    if (ReceivedRewards() < Second) return;
    _saveData->NumberOfReceivedReward = _saveData->StepsToReward = 0;
    Changed();
}
