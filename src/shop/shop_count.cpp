/*
 * Counts the units that the shop's limits and prices go by, and compares the price of the last
 * copy with that of the next.
 */
#include "shop/shop_count.h"

#include <algorithm>

#include "monetisation/offer_manager.h"
#include "monetisation/offers/offer_goods.h"
#include "shop/lock_check_service.h"
#include "shop/shop_manager.h"
#include "units/units_manager.h"

int ShopCount::Of(int sid, bool isNeedIgnoreFoundations) {
    int paidFor = 0;
    for (const OfferState& offer : OfferManager::Offers().States())
        paidFor += OfferGoods::CountBought(offer.OriginData, offer.SaveData, sid);
    // With 5 units and 2 bought through offers this gives 3; with 1 unit and 2 bought it gives 0,
    // not -1.
    return std::max(UnitsManager::GetCount(sid, isNeedIgnoreFoundations) - paidFor, 0);
}

bool ShopCount::SellsNextAlike(int sid) {
    const ShopUnitDataItem* item = ShopManager::FindItem(sid);
    if (!item || item->UnitInstance.empty() || LockCheckService(sid).Calculate().IsLocked()) return false;
    const auto instance = [item](int index) -> const UnitInstance& {
        return item->UnitInstance[std::min(std::size_t(std::max(index, 0)), item->UnitInstance.size() - 1)];
    };
    const int owned = Of(sid, false);
    // With 3 owned this compares entries 2 and 3; in a list of 3 both clamp to entry 2, so the
    // price repeats.
    const UnitInstance &last = instance(owned - 1), &next = instance(owned);
    return next.Cost == last.Cost && next.LevelCost == last.LevelCost;
}
