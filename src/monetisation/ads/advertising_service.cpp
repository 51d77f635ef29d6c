/*
 * Chooses the first gift of a currency that can be given now, in the order of the design data. The
 * saved account has a record for each gift once it has been offered, and
 * `SetBankAdvertisingRewardCooldown` writes the time of taking into it. `SetDependency` must come
 * first, as without an account there is no gift to offer.
 */
#include "monetisation/ads/advertising_service.h"

#include <algorithm>
#include <stdexcept>

#include "economy/account/user_save_data.h"
#include "foundation/lookups/design_data.h"
#include "gamedata/economy/bank_data_model.h"
#include "monetisation/ads_manager.h"
#include "save/save_system.h"
#include "server/time/timer.h"
#include "server/time/unix_time.h"

Ref<UserSaveData> AdvertisingService::_save;

namespace {

std::vector<const CurrencyWatchAddDataItem*> BankGiftsOf(int sid) {
    std::vector<const CurrencyWatchAddDataItem*> items;
    if (const auto* model = PointerHelper::LoadModel<CurrencyWatchAddDataModel>())
        for (const CurrencyWatchAddDataItem& item : model->GetData().WatchAddDataItems)
            if (item.CurrencySid == sid) items.push_back(&item);
    // A stable sort keeps gifts with an equal `Order` as the data lists them, so the choice does
    // not vary.
    std::ranges::stable_sort(items, {}, &CurrencyWatchAddDataItem::Order);
    return items;
}

// The result points into the saved vector, so it must not be kept while records are added.
BankAdvertisingRewardCooldown* CooldownOf(UserSaveData& save, int id, int sid) {
    for (BankAdvertisingRewardCooldown& record : save.BankAdvertisingRewardCooldown)
        if (record.Id == id && record.CurrencySid == sid) return &record;
    return nullptr;
}

/// Starts a timer for when the bank can give a gift for a video again. Its end refills the bank's pages that found no
/// gift, so one timer is enough for all of them.
void LookAgainIn(std::int64_t seconds) {
    static Ref<Timer::TimerData> waiting;
    const auto left = [] {
        return waiting->OnCoroutineStartTime + std::int64_t(waiting->WaitTime) - UnixTime::NowTime();
    };
    // Only an earlier end needs a new timer. With 300 seconds left, a wait of 120 starts one,
    // while a wait of 500 leaves the present one.
    if (!waiting || left() > seconds) waiting = Timer::StartIn([] {}, float(seconds));
}

}  // namespace

void AdvertisingService::SetDependency(UserSaveData& save) {
    _save = &save;
}

const CurrencyWatchAddDataItem* AdvertisingService::GetCurrencyWatchAddData(int sid, bool isBankLimit) {
    if (!_save || (isBankLimit && !AdsManager::Limit().Check(sid))) return nullptr;
    for (const CurrencyWatchAddDataItem* item : BankGiftsOf(sid)) {
        const bool needsVideo = item->ActionType == CurrencyWatchAddDataItem::Type::RewardedVideo;
        // A gift for a video is passed over while no video can be offered, but a free gift after
        // it can still be found.
        if (needsVideo && !AdsManager::RewardedAd().IsOffered()) continue;
        if (const auto* record = CooldownOf(*_save, item->Id, sid)) {
            // If the gift was taken at 1000 with a cooldown of 600, then at 1200 the rest is 400.
            // From 1600 on it is 0 or less, and the gift is offered.
            const std::int64_t rest = record->LastRewardTime + item->CoolDown - UnixTime::NowTime();
            if (rest <= 0) return item;
            // The search goes on, so a gift that waits does not hold back those after it.
            LookAgainIn(rest);
        } else {
            // Asking for a gift can thus change the save: this record is the one that must exist
            // when the gift is taken.
            _save->BankAdvertisingRewardCooldown.push_back({.Id = item->Id, .CurrencySid = sid});
            SaveSystem::SetDirty(*_save);
            return item;
        }
    }
    return nullptr;
}

void AdvertisingService::SetBankAdvertisingRewardCooldown(int id, int sid) {
    BankAdvertisingRewardCooldown* record = _save ? CooldownOf(*_save, id, sid) : nullptr;
    if (!record) throw std::invalid_argument(fmt::format("the bank's gift {} of {} was never offered", id, sid));
    record->LastRewardTime = UnixTime::NowTime();
    SaveSystem::SetDirty(*_save);
}
