#pragma once
#include <functional>
#include <optional>
#include <vector>

#include "activities/orders/order_table_save_data.h"
#include "gamedata/life/orders_data_model.h"

class RandomSource;
struct MaterialDataItem;

/// Makes up new orders by chance for a player's level: who the client is, what they ask for, and what the order pays.
class OrderDraw {
public:
    /// Finds a material's design data by sid, null for what is no material.
    using Materials = std::function<const MaterialDataItem*(int sid)>;

    OrderDraw(const OrdersDataItem& design, int level, Materials materials, RandomSource& chance)
        : _design(design), _level(level), _materials(std::move(materials)), _chance(chance) {}

    /// How many orders may be open at the player's level.
    int MaxForCurrentLevel() const;
    /// Makes up an order, to add to the active ones. No value when there is nothing to ask for, or no client.
    std::optional<ActiveOrder> ActivateOrder(const std::vector<ActiveOrder>& active);

    /// How many materials an order asks for; `roll` is a random number from 0 to 99.
    static int RequireCountOf(int roll);
    /// How likely clients are to ask for goods of a level: most for the player's own, seldom for one a little above.
    static float GetRequireWeight(int lineLevel, int playerLevel);
    /// The seconds until a new order replaces a skipped one.
    static int CalculateSkipTime(const OrdersDataItem& design, const ActiveOrder& order);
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
