/*
 * Prepares the videos when a game loads: it subscribes to midnight and to the loaded world once,
 * but initializes the ad and consent services again for a new save.
 */
#include "monetisation/ads_manager.h"

#include <fmt/format.h>

#include <stdexcept>

#include "foundation/lifecycle/play_state.h"
#include "foundation/lookups/admin_data_helper.h"
#include "server/time/unix_time.h"

AdsType AdsManager::ConvertSidToBankAds(int sid) {
    if (AdminDataHelper::IsCoin(sid)) return AdsType::BankCoins;
    if (AdminDataHelper::isBuck(sid)) return AdsType::BankBacks;
    if (AdminDataHelper::IsFood(sid)) return AdsType::BankFood;
    throw std::invalid_argument(fmt::format("the bank has no video for the sid {}", sid));
}

Routine AdsManager::Load(GameState state) {
    // Has to be read before Initialize makes this manager the Instance.
    const bool isFirstLoad = !Instance();
    Initialize(this);
    if (isFirstLoad) {
        UnixTime::OnCrossingThroughMidnight().Subscribe(this, [this] { _limit.RefreshAllAdsCounters(); });
        PlayState::OnWorldLoaded().Subscribe(this, [this] { _bonusVideo.Initialize(); });
    }
    // Other reloads leave both services as they are.
    if (!isFirstLoad && state != GameState::ReloadWithNewSave) co_return;
    _rewardedAd.Initialize();
    PrivacyConsent().Initialize();
}
