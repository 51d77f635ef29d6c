/*
 * Compares and raises the saved counts of videos. Both steps find the counter through `AdPlace`,
 * and the overloads for a currency first convert it to a kind of video. Nothing here watches the
 * date, so the counts grow until `RefreshAllAdsCounters` is called.
 */
#include "monetisation/ads/advertising_limit_service.h"

#include "economy/account/user_manager.h"
#include "foundation/lookups/design_data.h"
#include "monetisation/ads/ad_places.h"
#include "monetisation/ads_manager.h"

void AdsUserSave::BankAdsUserSave::Describe(Fields<BankAdsUserSave>& f) {
    f("Coins", &BankAdsUserSave::Coins);
    f("Backs", &BankAdsUserSave::Backs);
    f("Food", &BankAdsUserSave::Food);
}

void AdsUserSave::Describe(Fields<AdsUserSave>& f) {
    f("Bank", &AdsUserSave::Bank, IgnoreNull);
    f("ViewedAds", &AdsUserSave::ViewedAds);
    f("ViewedFood", &AdsUserSave::ViewedFood);
    f("ViewedUnitInteraction", &AdsUserSave::ViewedUnitInteraction);
}

bool AdvertisingLimitService::Check(AdsType type) const {
    const AdPlace place = AdPlace::Of(type);
    // Of the kinds without a counter, `LevelUp` is always allowed and `StartBonus` is refused.
    if (!place.Views) return type == AdsType::LevelUp;
    const auto* model = PointerHelper::LoadModel<AdsLimitModel>();
    // Without the design data, counted videos are refused rather than unlimited.
    if (!model) return false;
    const AdsLimitItem& limit = model->GetItem()->*place.Limit;
    // With a limit of 3, the counts 0, 1 and 2 allow another video and 3 does not. Paying players
    // have a limit of their own.
    return place.Views(_saveContainer) < (UserManager::IsPaying() ? limit.Donater : limit.Simple);
}
bool AdvertisingLimitService::Check(int sid) const {
    return Check(AdsManager::ConvertSidToBankAds(sid));
}

void AdvertisingLimitService::SetViewed(AdsType type) {
    const AdPlace place = AdPlace::Of(type);
    if (!place.Views) return;
    ++place.Views(_saveContainer);
    _saveContainer.SetDirty();
}
void AdvertisingLimitService::SetViewed(int sid) {
    SetViewed(AdsManager::ConvertSidToBankAds(sid));
}

void AdvertisingLimitService::RefreshAllAdsCounters() {
    _saveContainer.Bank = {};
    _saveContainer.ViewedAds = _saveContainer.ViewedFood = _saveContainer.ViewedUnitInteraction = 0;
    _saveContainer.SetDirty();
}
