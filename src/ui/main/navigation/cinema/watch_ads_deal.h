#pragma once
#include <functional>
#include <vector>

#include "gamedata/offers/ads_models.h"

class RandomSource;

/// Deals the cinema's cards. Which one wins is settled before the video: the player's pick only says where it is shown.
namespace WatchAdsDeal {

struct Card {
    int Sid = 0, Count = 0;
    bool IsRewarded = false;
};

/// One card for each rarity from the lowest on, of which exactly one wins. None, with a logged error, when the pools
/// do not allow that.
std::vector<Card> Assignment(const std::vector<PoolWatchAds>& pools, int cardCount,
                             const std::function<bool(int sid)>& isLocked, RandomSource& random);
/// The winner moves to the picked place, and the others keep their order.
std::vector<Card> WithWinnerAt(std::vector<Card> cards, int picked);
/// From 6 on, up to the next multiple of five: 6 becomes 10, and 10 becomes 15.
constexpr int RaisedAmount(int amount) {
    return amount < 6 ? amount : amount / 5 * 5 + 5;
}

}  // namespace WatchAdsDeal
