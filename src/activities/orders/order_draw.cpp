/*
 * Draws a new order in steps: the number of lines, the materials and amounts, the client, and then
 * the payment for what was drawn. The orders already on the table steer the draw, as materials in
 * high demand are left out and clients without an order go first. Nothing is stored here; the
 * caller adds the result to its table and passes the longer list to the next draw.
 */
#include "activities/orders/order_draw.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "economy/saturated.h"
#include "engine/core/random.h"
#include "foundation/lookups/constant_lists.h"
#include "gamedata/economy/material_data_model.h"

namespace {

constexpr int RoundingModulus = 5;

/// The materials that two orders already ask for, which new orders leave out.
std::vector<int> MaterialsInDemand(const std::vector<ActiveOrder>& active) {
    // A material is added just when its count reaches 2, so a third order for it does not list it
    // twice.
    std::map<int, int> demand;
    std::vector<int> sids;
    for (const ActiveOrder& order : active)
        for (const OrderRequire& line : order.Requires)
            if (++demand[line.Requires.Key] == 2) sids.push_back(line.Requires.Key);
    return sids;
}

}  // namespace

// The thresholds must rise, since counting stops at the first one not reached. If they start at 5,
// 8 and 12, level 10 allows 4 orders.
int OrderDraw::MaxForCurrentLevel() const {
    const OrdersDataItem::OrderCountItem& from = _design.OrderCount;
    if (_level < from.Number3) return 0;
    int count = 3;
    for (const int level : {from.Number4, from.Number5, from.Number6, from.Number7, from.Number8, from.Number9}) {
        if (_level < level) break;
        ++count;
    }
    return count;
}

std::optional<ActiveOrder> OrderDraw::ActivateOrder(const std::vector<ActiveOrder>& active) {
    const int count = RequireCountOf(_chance.Int(0, 100));
    std::vector<int> excluded = MaterialsInDemand(active);
    ActiveOrder order;
    // The first group that yields a line supplies the whole order; the others are only tried while
    // it is empty. A group with too few candidates makes a shorter order.
    for (const int group : ShuffledGroups()) {
        for (int i = 0; i < count; ++i) {
            const std::optional<OrderRequire> line = GetRandomRequire(group, excluded);
            if (!line) continue;
            excluded.push_back(line->Requires.Key);
            order.Requires.push_back(*line);
        }
        if (!order.Requires.empty()) break;
    }
    if (order.Requires.empty() || _design.Clients.empty()) return std::nullopt;
    order.ClientId = DrawClient(active);
    SetRewards(order);
    return order;
}

// ---- what an order asks for

int OrderDraw::RequireCountOf(int roll) {
    // Takes the weights off the roll until less than 1 is left. With weights of 50, 30 and 20, a
    // roll of 50 gives 1 material and a roll of 51 gives 2. A roll that outlasts the weights gives
    // 0, and so no order.
    int count = 0;
    for (const int weight : ListConstant::OrderCountProbability) {
        ++count;
        if ((roll -= weight) < 1) return count;
    }
    return 0;
}

std::vector<int> OrderDraw::ShuffledGroups() {
    std::vector<int> groups;
    for (const OrdersDataItem::Require& line : _design.Requires) {
        if (std::ranges::count(groups, line.Group) > 0) continue;
        // Inserting at a random place, both ends included, makes every sequence equally likely. A
        // group counts once, however many lines it has.
        groups.insert(groups.begin() + _chance.Int(0, int(groups.size()) + 1), line.Group);
    }
    return groups;
}

float OrderDraw::GetRequireWeight(int lineLevel, int playerLevel) {
    const float ratio = float(lineLevel) / float(std::max(playerLevel, 1));
    // For a player at level 20, goods of level 10 weigh about 0.59, of level 20 exactly 1, of
    // level 22 about 0.21, and from level 24 on nothing.
    if (ratio <= 1) return std::pow(ratio, 0.75f);
    return ratio >= 1.2f ? 0 : std::pow(2 - ratio, 15.0f);
}

std::optional<OrderRequire> OrderDraw::GetRandomRequire(int group, const std::vector<int>& exceptRequires) {
    const auto weightOf = [&](const OrdersDataItem::Require& line) {
        const bool isCandidate = line.Group == group && std::ranges::count(exceptRequires, line.Sid) == 0;
        return isCandidate ? GetRequireWeight(line.UserLevel, _level) : 0;
    };
    float total = 0;
    for (const OrdersDataItem::Require& line : _design.Requires) total += weightOf(line);

    float roll = _chance.Float(0, 100);
    for (const OrdersDataItem::Require& line : _design.Requires) {
        const float weight = weightOf(line);
        // Each weight becomes its share of 100. Weights of 1 and 0.25 give shares of 80 and 20, so
        // a roll of 85 passes the first line and picks the second. Testing the weight first also
        // avoids dividing by a total of zero.
        if (!(weight > 0) || (roll -= 100 * weight / total) > 0) continue;
        const int amount = Round(_chance.Int(line.Quantity.Min, line.Quantity.Max), RoundingModulus);
        return OrderRequire{line.Id, {line.Sid, amount}};
    }
    return std::nullopt;
}

// ---- an order's client and payment

int OrderDraw::DrawClient(const std::vector<ActiveOrder>& active) {
    std::vector<int> all, idle;
    for (const OrdersDataItem::Personage& client : _design.Clients) {
        all.push_back(client.Id);
        if (std::ranges::count(active, client.Id, &ActiveOrder::ClientId) == 0) idle.push_back(client.Id);
    }
    // A client gets a second order only when every client already has one. The choice is not
    // empty, because ActivateOrder has checked for clients.
    const std::vector<int>& choice = idle.empty() ? all : idle;
    return choice[std::size_t(_chance.Int(0, int(choice.size())))];
}

void OrderDraw::SetRewards(ActiveOrder& order) {
    constexpr float ExperienceFactor = 1.25f;
    const float coefficient = _chance.Float(1.1f, 1.15f);
    int coins = 0;
    float experience = 0;
    for (const auto& [sid, amount] : order.Needed()) {
        const MaterialDataItem* material = _materials(sid);
        if (!material) continue;
        // Coins are cut to whole numbers per material and rounded at the end. Ten pieces at a cost
        // of 7 with a coefficient of 1.12 give 78.4, then 78, then 80. Experience keeps its
        // fractions until the sum is complete.
        coins += int(coefficient * (material->FirstCost.Count * float(amount)));
        experience += material->Expirience.Value * float(amount) * ExperienceFactor;
    }
    order.CoinReward = Round(coins, RoundingModulus);
    order.ExpirienceReward = int(experience);
}

int OrderDraw::CalculateSkipTime(const OrdersDataItem& design, const ActiveOrder& order) {
    constexpr float SkipTimeCoefficient = 0.57f;
    std::int64_t seconds = 0;
    for (const OrderRequire& asked : order.Requires) {
        const auto line = std::ranges::find(design.Requires, asked.Id, &OrdersDataItem::Require::Id);
        // Lines that have left the design data add no time. Ten pieces of 60 seconds each come to
        // 600, and the factor below makes that about 342 seconds.
        if (line != design.Requires.end()) seconds += std::int64_t(line->CraftTime) * asked.Requires.Value;
    }
    return int(float(Saturated(seconds)) * SkipTimeCoefficient);
}

int OrderDraw::Round(int source, int modulus) {
    // With a modulus of 5, 12 becomes 10 and 13 becomes 15.
    return modulus * int(std::nearbyint(double(source) / modulus));
}
