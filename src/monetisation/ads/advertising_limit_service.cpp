#include "monetisation/ads/advertising_limit_service.h"

#include "economy/account/user_manager.h"
#include "foundation/lookups/pointer_helper.h"
#include "gamedata/offers/ads_models.h"
#include "monetisation/ads_manager.h"

namespace {

struct CountedViews {
    int* Today = nullptr;  // null: this kind is not counted
    AdsLimitItem AdsLimitData::*Limit = nullptr;
};

CountedViews ViewsOf(AdsType type, AdsUserSave& save) {
    switch (type) {
        case AdsType::Ads:
            return {&save.ViewedAds, &AdsLimitData::Ads};
        case AdsType::BankCoins:
            return {&save.Bank.Coins, &AdsLimitData::BankCoins};
        case AdsType::BankBacks:
            return {&save.Bank.Backs, &AdsLimitData::BankBacks};
        case AdsType::BankFood:
            return {&save.Bank.Food, &AdsLimitData::BankFood};
        case AdsType::Food:
            return {&save.ViewedFood, &AdsLimitData::Food};
        case AdsType::UnitInteraction:
            return {&save.ViewedUnitInteraction, &AdsLimitData::UnitInteraction};
        default:
            return {};
    }
}

}  // namespace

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
    const CountedViews views = ViewsOf(type, _saveContainer);
    if (!views.Today) return type == AdsType::LevelUp;
    const auto* model = PointerHelper::LoadModel<AdsLimitModel>();
    if (!model) return false;
    const AdsLimitItem& limit = model->GetItem()->*views.Limit;
    return *views.Today < (UserManager::IsPaying() ? limit.Donater : limit.Simple);
}
bool AdvertisingLimitService::Check(int sid) const {
    return Check(AdsManager::ConvertSidToBankAds(sid));
}

void AdvertisingLimitService::SetViewed(AdsType type) {
    int* today = ViewsOf(type, _saveContainer).Today;
    if (!today) return;
    ++*today;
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
