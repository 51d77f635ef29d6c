/*
 * Decides which lockable shop items count as new: those not yet recorded as viewed and free of
 * locks at this moment. SetDependency must run first, as _params is null until then.
 */
#include "shop/shop_new_units_service.h"

#include <algorithm>

#include "shop/lock_check_service.h"
#include "shop/shop_manager.h"

bool ShopNewUnitsService::IsViewed(int sid) const {
    return std::ranges::count(_params->viewedUnits, sid) > 0;
}

bool ShopNewUnitsService::IsUnitNewInShop(int sid) const {
    const ShopUnitDataItem* item = ShopManager::FindItem(sid);
    const UnitInstance* instance = item ? ShopManager::GetShopUnitDataInstance(*item, false) : nullptr;
    // Of takes no account of purchased unlocks, so an item unlocked with bucks but still below its
    // level is not new.
    return instance && !IsViewed(sid) && !ShopLocks::NeverLocks(*item) && !ShopLocks::Of(*item, *instance).IsLocked();
}

int ShopNewUnitsService::GetNewUnitsCountInShop(const std::vector<ShopUnitDataItem>& items) const {
    return int(std::ranges::count_if(items, [&](const ShopUnitDataItem& item) { return IsUnitNewInShop(item.Sid); }));
}

void ShopNewUnitsService::SetUnitAsViewed(int sid) {
    if (!IsViewed(sid)) _params->viewedUnits.push_back(sid);
}
