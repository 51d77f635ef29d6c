#pragma once
#include <vector>

#include "activities/orders/order_table_save_data.h"
#include "engine/core/event.h"
#include "engine/core/random.h"
#include "gamedata/life/orders_data_model.h"

class EventData;

/// The rules of the table of citizens' orders, for its window and the post office's bubble. Orders are named by their
/// `Number`; calls for an order that is gone do nothing. In a friend's world, and in one without order data, the table
/// is empty.
class OrdersTableMediator : public Watched {
public:
    /// The two presents that deliveries earn.
    static constexpr int First = 1, Second = 2;

    /// Raised when orders have come, gone or been skipped, or a present was earned or taken.
    Event<> OnChanged;

    void Initialize(OrderTableSaveData& saveData);
    void Unload();
    /// `OriginData` and `SaveData` are null while there is no table of orders, as in a friend's world.
    const OrdersDataItem* OriginData() const { return _originData; }
    OrderTableSaveData* SaveData() const { return _saveData; }

    // ---- orders
    const std::vector<ActiveOrder>& ActiveOrders() const;
    /// The order with this number, null when it is gone.
    const ActiveOrder* Find(int number) const { return Order(number); }
    /// The client who has placed an order, null in a world without clients.
    const OrdersDataItem::Personage* ClientOf(const ActiveOrder& order) const;
    static bool CanBeFilled(const ActiveOrder& order);
    /// Delivers an order and gets its payment. False, with no change, when the stock lacks something.
    bool DeliverOrder(int number);
    void SkipOrder(int number);
    /// The seconds until a skipped order frees its place.
    int SecondsLeft(int number) const;
    int SpeedUpPrice(int number) const;
    /// Pays bucks to free a skipped order's place at once, or opens the bank when the player has too few.
    void SpeedUp(int number);

    // ---- presents
    int Steps() const { return _saveData ? _saveData->StepsToReward : 0; }
    int ReceivedRewards() const { return _saveData ? _saveData->NumberOfReceivedReward : 0; }
    /// The present `First` or `Second` that deliveries earn; empty for any other number.
    std::vector<ScriptableIntInt> GetRewardForDay(int day) const;
    std::vector<ScriptableIntInt> GetCurrentReward() const;
    /// Whether enough orders were delivered for the next present.
    bool IsCanGetReward() const;
    void ReceiveCurrentReward();
    /// Called on a new day: a player who has taken both presents for deliveries can earn them again.
    void ResetReward();

private:
    ActiveOrder* Order(int number) const;
    void AdoptStoredOrders();
    /// Fills the table of orders as far as the player's level allows. False when no order was added.
    bool UpdateOrders();
    void RemoveOrder(int number);
    void FinishSkipOrders();
    void OnLevelUp(const EventData& event);
    void Changed();

    const OrdersDataItem* _originData = nullptr;
    OrderTableSaveData* _saveData = nullptr;
    RandomSource _chance;  // the table's own: with the game's, every load would change its later rolls
    int _lastNumber = 0;
};
