/*
 * Holds today's start bonus and carries out the player's choice to take it or to double it after a
 * video. Each way of giving it pays through `DailyRewardManager` first and calls back to the box
 * afterwards. The gift is copied on construction, so its amount can still be shown once it has
 * been taken.
 */
#include "ui/progression/bonuses/reward_duplicate_service.h"

#include "gamedata/offers/reward_models.h"
#include "monetisation/ads/double_by_video.h"
#include "progression/daily_reward_manager.h"

StartBonusRewardDuplicateService::StartBonusRewardDuplicateService(Callback finalize, CountUp countUp,
                                                                   Callback offerAgain)
    : _finalize(std::move(finalize)), _offerAgain(std::move(offerAgain)), _lerpNewRewardValues(std::move(countUp)) {
    // Must not be null; `RewardDuplicateWindow` checks for a gift before it sets up the box.
    const RewardItem& gift = *DailyRewardManager::GetStartBonusReward();
    _reward.push_back({gift.Sid, gift.Count});
}

void StartBonusRewardDuplicateService::TakeButtonAction() {
    DailyRewardManager::TakeStartBonusReward();
    _finalize();
}

void StartBonusRewardDuplicateService::DoubleButtonAction() {
    const auto onWatched = [this] { OnCompleteAdAction(); };
    // Breaking off the video still gives the single gift.
    const auto onSkipped = [this] { TakeButtonAction(); };
    if (!DoubleByVideo(AdsType::StartBonus, DuplicateReward(), this, onWatched, onSkipped)) _offerAgain();
}

std::vector<ScriptableIntInt> StartBonusRewardDuplicateService::DuplicateReward() const {
    std::vector<ScriptableIntInt> doubled = _reward;
    // Works on a copy: a count of 5 becomes 10 here, while `_reward` keeps 5.
    for (ScriptableIntInt& material : doubled) material.Value *= 2;
    return doubled;
}

void StartBonusRewardDuplicateService::OnCompleteAdAction() {
    DailyRewardManager::TakeDoubleStartBonusReward();
    _lerpNewRewardValues(DuplicateReward(), _finalize);
}
