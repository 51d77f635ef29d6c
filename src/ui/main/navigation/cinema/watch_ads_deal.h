#pragma once
#include <functional>
#include <vector>

#include "gamedata/offers/ads_models.h"

class RandomSource;

/// Deals the cards of the cinema, where a video wins a prize. The winner is settled before the video: the player's pick
/// only says where the prize is shown.
namespace WatchAdsDeal {

struct Card {
    int Sid = 0, Count = 0;
    bool IsRewarded = false;
};

/// Deals one card for each rarity, from the lowest up; exactly one wins. Returns no cards, and logs an error, when the
/// pools of rewards do not allow that.
std::vector<Card> Assignment(const std::vector<PoolWatchAds>& pools, int cardCount,
                             const std::function<bool(int sid)>& isLocked, RandomSource& random);
/// Moves the winning card to the picked place. The other cards keep their order.
std::vector<Card> WithWinnerAt(std::vector<Card> cards, int picked);
/// Raises an amount from 6 on to the next multiple of five: 6 to 10, 10 to 15.
constexpr int RaisedAmount(int amount) {
    return amount < 6 ? amount : amount / 5 * 5 + 5;
}

}  // namespace WatchAdsDeal
