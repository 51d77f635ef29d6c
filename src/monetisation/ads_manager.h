#pragma once
#include "foundation/lifecycle/manager.h"
#include "monetisation/ads/advertising_limit_service.h"
#include "monetisation/ads/bonus_video_service.h"
#include "monetisation/ads/rewarded_ad_service.h"
#include "save/savable.h"

/// Owns everything about rewarded videos, and keeps the count of today's.
// TODO: rewarded videos: the consent, the speed-up by a video, and the food for one.
class AdsManager final : public SingleSavableRepresentative<AdsManager, AdsUserSave>, public IManager {
public:
    static RewardedAdService& RewardedAd() { return Instance()->_rewardedAd; }
    static AdvertisingLimitService& Limit() { return Instance()->_limit; }
    static BonusVideoService& BonusVideo() { return Instance()->_bonusVideo; }
    /// Throws `std::invalid_argument` for what is neither coins, bucks nor food.
    static AdsType ConvertSidToBankAds(int sid);

    /// A video takes the game off the screen; the return from it is no return of the player.
    static bool IsAdShowing() { return Instance() && Instance()->_isAdShowing; }
    static void SetAdShowing(bool isShowing) {
        if (Instance()) Instance()->_isAdShowing = isShowing;
    }

    Routine Load(GameState state) override;

private:
    RewardedAdService _rewardedAd;
    AdvertisingLimitService _limit{SaveContainer};
    BonusVideoService _bonusVideo;
    bool _isAdShowing = false;
};
