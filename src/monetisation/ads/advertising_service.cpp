#include "monetisation/ads/advertising_service.h"

#include "foundation/lookups/pointer_helper.h"
#include "gamedata/economy/bank_data_model.h"
#include "monetisation/ads_manager.h"

const CurrencyWatchAddDataItem* AdvertisingService::GetCurrencyWatchAddData(int sid, bool isBankLimit) {
    if (!AdsManager::RewardedAd().IsReady() || (isBankLimit && !AdsManager::Limit().Check(sid))) return nullptr;
    for (const auto& item : PointerHelper::LoadModel<CurrencyWatchAddDataModel>()->GetData().WatchAddDataItems)
        if (item.CurrencySid == sid && item.ActionType == CurrencyWatchAddDataItem::Type::RewardedVideo) return &item;
    return nullptr;
}
