#pragma once
#include "foundation/lifecycle/manager.h"
#include "monetisation/ads/advertising_limit_service.h"
#include "monetisation/ads/bonus_video_service.h"
#include "monetisation/ads/privacy_consent_service.h"
#include "monetisation/ads/rewarded_ad_service.h"
#include "save/savable.h"

/// Owns everything about rewarded videos, and counts those watched today. See also `UnitProcessSpeedUpService` and the
/// bank's `AdvertisingService`.
class AdsManager final : public SingleSavableRepresentative<AdsManager, AdsUserSave>, public IManager {
public:
    static RewardedAdService& RewardedAd() { return Instance()->_rewardedAd; }
    static AdvertisingLimitService& Limit() { return Instance()->_limit; }
    static PrivacyConsentService PrivacyConsent() { return {}; }
    static BonusVideoService& BonusVideo() { return Instance()->_bonusVideo; }
    /// The `AdsType` of the video for which the bank gives coins, bucks or food. Throws `std::invalid_argument` for
    /// other sids.
    static AdsType ConvertSidToBankAds(int sid);

    /// True while a video is shown; see `RewardedAdService::IsAdShowing`. Also works before there is an `AdsManager`.
    static bool IsAdShowing() { return Instance() && RewardedAd().IsAdShowing; }
    static void SetAdShowing(bool isShowing) {
        if (Instance()) RewardedAd().IsAdShowing = isShowing;
    }

    Routine Load(GameState state) override;

private:
    RewardedAdService _rewardedAd;
    AdvertisingLimitService _limit{SaveContainer};
    BonusVideoService _bonusVideo;
};
