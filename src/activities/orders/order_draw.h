#pragma once
#include <functional>
#include <optional>
#include <vector>

#include "activities/orders/order_table_save_data.h"
#include "gamedata/life/orders_data_model.h"

class RandomSource;
struct MaterialDataItem;

/// Makes up new orders by chance for a player of a given level: what a client asks for, who the client is, and what the
/// order pays.
class OrderDraw {
public:
    /// Finds a material's design data by sid, null for what is no material.
    using Materials = std::function<const MaterialDataItem*(int sid)>;

    OrderDraw(const OrdersDataItem& design, int level, Materials materials, RandomSource& chance)
        : _design(design), _level(level), _materials(std::move(materials)), _chance(chance) {}

    /// How many orders citizens may have placed at a time, at the player's level.
    int MaxForCurrentLevel() const;
    /// Makes up an order by chance, to add to the active ones. No value when there is nothing to ask for, or no client.
    std::optional<ActiveOrder> ActivateOrder(const std::vector<ActiveOrder>& active);

    /// How many materials an order asks for; `roll` is a random number from 0 to 99.
    static int RequireCountOf(int roll);
    /// How likely clients are to ask for goods of a level: most for goods of the player's own level, seldom for those a
    /// little above.
    static float GetRequireWeight(int lineLevel, int playerLevel);
    /// The seconds until a new order takes the place of one that the player has skipped.
    static int CalculateSkipTime(const OrdersDataItem& design, const ActiveOrder& order);
    /// Rounds to the nearest multiple of `modulus`.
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
