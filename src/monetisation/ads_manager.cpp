#include "monetisation/ads_manager.h"

#include <fmt/format.h>

#include <stdexcept>

#include "foundation/lookups/admin_data_helper.h"
#include "server/time/unix_time.h"

AdsType AdsManager::ConvertSidToBankAds(int sid) {
    if (AdminDataHelper::IsCoin(sid)) return AdsType::BankCoins;
    if (AdminDataHelper::isBuck(sid)) return AdsType::BankBacks;
    if (AdminDataHelper::IsFood(sid)) return AdsType::BankFood;
    throw std::invalid_argument(fmt::format("the bank has no video for the sid {}", sid));
}

Routine AdsManager::Load(GameState) {
    Initialize(this);
    Event<>& newDay = UnixTime::OnCrossingThroughMidnight();
    newDay.Unsubscribe(this);
    newDay.Subscribe(this, [this] { _limit.RefreshAllAdsCounters(); });
    co_return;
}
