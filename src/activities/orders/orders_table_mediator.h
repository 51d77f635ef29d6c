#pragma once
#include <vector>

#include "activities/orders/order_table_save_data.h"
#include "engine/core/event.h"
#include "engine/core/random.h"
#include "gamedata/life/orders_data_model.h"

class EventData;

/// The rules of the order table, for its window and the post office's bubble. Orders are named by their `Number`; with
/// one that is gone nothing happens. In a friend's world, and in one without order data, the table is empty.
class OrdersTableMediator : public Watched {
public:
    /// The two presents that deliveries earn.
    static constexpr int First = 1, Second = 2;

    /// Orders have come, gone or been skipped, or a present was earned or taken.
    Event<> OnChanged;

    void Initialize(OrderTableSaveData& saveData);
    void Unload();
    /// Both are null while there is no table.
    const OrdersDataItem* OriginData() const { return _originData; }
    OrderTableSaveData* SaveData() const { return _saveData; }

    // ---- orders
    const std::vector<ActiveOrder>& ActiveOrders() const;
    /// Null when it is gone.
    const ActiveOrder* Find(int number) const { return Order(number); }
    /// Null in a world without clients.
    const OrdersDataItem::Personage* ClientOf(const ActiveOrder& order) const;
    static bool CanBeFilled(const ActiveOrder& order);
    /// False, and nothing changes, when the stock lacks something.
    bool DeliverOrder(int number);
    void SkipOrder(int number);
    /// Until a skipped order frees its place.
    int SecondsLeft(int number) const;
    int SpeedUpPrice(int number) const;
    /// Frees it now, or opens the bank.
    void SpeedUp(int number);

    // ---- presents
    int Steps() const { return _saveData ? _saveData->StepsToReward : 0; }
    int ReceivedRewards() const { return _saveData ? _saveData->NumberOfReceivedReward : 0; }
    /// `First` or `Second`; nothing for others.
    std::vector<ScriptableIntInt> GetRewardForDay(int day) const;
    std::vector<ScriptableIntInt> GetCurrentReward() const;
    /// Enough orders were delivered for the next one.
    bool IsCanGetReward() const;
    void ReceiveCurrentReward();
    /// A new day: a player who has taken both begins again.
    void ResetReward();

private:
    ActiveOrder* Order(int number) const;
    void AdoptStoredOrders();
    /// Fills the table with what the player's level allows. False when none has come.
    bool UpdateOrders();
    void RemoveOrder(int number);
    void FinishSkipOrders();
    void OnLevelUp(const EventData& event);
    void Changed();

    const OrdersDataItem* _originData = nullptr;
    OrderTableSaveData* _saveData = nullptr;
    RandomSource _chance;  // its own, since every load would stir the game's
    int _lastNumber = 0;
};
