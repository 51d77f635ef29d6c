#include "ui/main/navigation/cinema/watch_ads_deal.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/core/random.h"

namespace WatchAdsDeal {
namespace {

/// Draws by lot which card wins, by the weights of the pools of prizes. Returns the place of the pool in the list,
/// whatever its rarity; -1 when all weights are 0.
int WinningPosition(const std::vector<PoolWatchAds>& pools, RandomSource& random) {
    int total = 0;
    for (const PoolWatchAds& pool : pools) total += pool.Probability;
    int rest = random.Int(0, total);
    for (std::size_t i = 0; i < pools.size(); ++i)
        if ((rest -= pools[i].Probability) < 0) return int(i);
    return -1;
}

/// Draws a prize from a pool by lot. The last of several candidates is never drawn, so pools end with a placeholder,
/// sid 0. A card gets it only when the pool has no prize.
Card Draw(const PoolWatchAds& pool, const std::function<bool(int)>& isLocked, RandomSource& random) {
    std::vector<std::size_t> candidates;
    for (std::size_t i = 0; i < std::size_t(pool.Count); ++i)
        if (pool.Sid[i] == 0 || !isLocked(pool.Sid[i])) candidates.push_back(i);
    if (candidates.empty()) return {};
    const std::size_t entry = candidates[std::size_t(random.Int(0, int(candidates.size()) - 1))];
    return {pool.Sid[entry], RaisedAmount(random.Int(pool.MinimumValues[entry], pool.MaximumValues[entry]))};
}

}  // namespace

std::vector<Card> Assignment(const std::vector<PoolWatchAds>& pools, int cardCount,
                             const std::function<bool(int)>& isLocked, RandomSource& random) {
    const int winner = WinningPosition(pools, random);
    if (winner < 0 || winner >= cardCount) {
        Log::Error("the weights of the cinema's pools let no card win");
        return {};
    }
    std::vector<Card> cards;
    for (int i = 0; i < cardCount; ++i) {
        const auto pool = std::ranges::find(pools, Rarity(i), &PoolWatchAds::Rarity);
        cards.push_back(pool == pools.end() ? Card() : Draw(*pool, isLocked, random));
        if (cards.back().Sid == 0) {
            Log::Error("the cinema has no unlocked prize of rarity {}", i);
            return {};
        }
    }
    cards[std::size_t(winner)].IsRewarded = true;
    return cards;
}

std::vector<Card> WithWinnerAt(std::vector<Card> cards, int picked) {
    const auto place = std::ranges::find(cards, true, &Card::IsRewarded);
    const Card winner = *place;
    cards.erase(place);
    cards.insert(cards.begin() + picked, winner);
    return cards;
}

}  // namespace WatchAdsDeal
