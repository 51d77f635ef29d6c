#pragma once
#include <vector>

class BankState;
class OfferState;
class PiggyBankState;
class RewardOnTimerState;

/// Decides which icons the right column of the main screen shows.
namespace MidRightService {

constexpr std::size_t MostIcons = 3;

enum class IconType { TimeBonus, Offer, Ads, EatVideo, RateUs, RewardOnTimer, BankSale, PiggyBank };

struct Icon {
    IconType Type = IconType::TimeBonus;
    int Id = 0;  // the offer or gift that the icon stands for
    int What() const { return Id * 100 + int(Type); }
    friend bool operator==(const Icon&, const Icon&) = default;
};

/// All that could have an icon in the right column now, as far as it is unlocked.
struct Due {
    bool HasTimeBonus = false;
    std::vector<RewardOnTimerState*> TimedRewards{};
    const BankState* BucksSale = nullptr;
    std::vector<OfferState*> Offers{};
    const PiggyBankState* PiggyBank = nullptr;
    bool HasFoodVideo = false, HasRateUs = false, HasRewardedAd = false;
};

Due WhatIsDue();
/// The icons of the right column, the most urgent one first.
std::vector<Icon> GetIconsQueue(const Due& due);

}  // namespace MidRightService
