#pragma once
#include <cstdint>
#include <vector>

#include "gamedata/pairs.h"
#include "save/save_object.h"

/// What is stored of a world's order table: its orders, and the presents that deliveries have earned.

struct OrderRequire {
    int Id = 0;  // of the line in the design data from which it was drawn
    ScriptableIntInt Requires;

    static void Describe(auto& f) {
        f("Id", &OrderRequire::Id);
        f("Requires", &OrderRequire::Requires);
    }
};

/// An order: what one client asks for, and what they pay.
struct ActiveOrder {
    int CoinReward = 0, ExpirienceReward = 0;
    int ClientId = 0;
    std::vector<OrderRequire> Requires{};
    std::int64_t SkipTime = 0;  // when a skipped order frees its place, in Unix seconds
    int Number = 0;             // by which windows know the order; never given twice, and not stored

    bool IsSkipped() const { return SkipTime != 0; }
    std::vector<ScriptableIntInt> Needed() const {
        std::vector<ScriptableIntInt> needed;
        for (const OrderRequire& line : Requires) needed.push_back(line.Requires);
        return needed;
    }
    static void Describe(auto& f) {
        f("CoinReward", &ActiveOrder::CoinReward);
        f("ExpirienceReward", &ActiveOrder::ExpirienceReward);
        f("ClientId", &ActiveOrder::ClientId);
        f("Requires", &ActiveOrder::Requires);
        f("SkipTime", &ActiveOrder::SkipTime);
    }
};

class OrderTableSaveData final : public SaveRecord<OrderTableSaveData> {
public:
    std::vector<ActiveOrder> ActiveOrders;  // the oldest first
    int StepsToReward = 0;                  // deliveries since the presents were last reset
    int NumberOfReceivedReward = 0;
    std::int64_t ResetTime = 0;  // the midnight, in Unix seconds, after which presents can be earned again

    using SaveObject::SetDirty;
    std::string GetSaveKey() const override { return _key; }
    static void Describe(auto& f) {
        f("ActiveOrders", &OrderTableSaveData::ActiveOrders);
        f("StepsToReward", &OrderTableSaveData::StepsToReward);
        f("NumberOfReceivedReward", &OrderTableSaveData::NumberOfReceivedReward);
        f("ResetTime", &OrderTableSaveData::ResetTime);
    }

private:
    std::string _key = SaveKeys::World("OrderTableManager");
};
