#pragma once
#include <functional>
#include <optional>
#include <vector>

#include "activities/orders/order_table_save_data.h"
#include "gamedata/life/orders_data_model.h"

class RandomSource;
struct MaterialDataItem;

/// Thinks up new orders for a player of one level: what is asked for, by whom, and what it pays.
class OrderDraw {
public:
    /// Answers null for what is no material.
    using Materials = std::function<const MaterialDataItem*(int sid)>;

    OrderDraw(const OrdersDataItem& design, int level, Materials materials, RandomSource& chance)
        : _design(design), _level(level), _materials(std::move(materials)), _chance(chance) {}

    /// How many orders the table holds.
    int MaxForCurrentLevel() const;
    /// One to lie beside those. No value when nothing can be asked for, or nobody is there to ask.
    std::optional<ActiveOrder> ActivateOrder(const std::vector<ActiveOrder>& active);

    /// How many materials are asked for, by a roll from 0 to 99.
    static int RequireCountOf(int roll);
    /// Goods of the player's own level are asked for most, those a little above it seldom.
    static float GetRequireWeight(int lineLevel, int playerLevel);
    /// Seconds for which a skipped order keeps its place.
    static int CalculateSkipTime(const OrdersDataItem& design, const ActiveOrder& order);
    /// To the nearest multiple of `modulus`.
    static int Round(int source, int modulus);

private:
    std::vector<int> ShuffledGroups();
    std::optional<OrderRequire> GetRandomRequire(int group, const std::vector<int>& exceptRequires);
    int DrawClient(const std::vector<ActiveOrder>& active);
    void SetRewards(ActiveOrder& order);

    const OrdersDataItem& _design;
    int _level;
    Materials _materials;
    RandomSource& _chance;
};
