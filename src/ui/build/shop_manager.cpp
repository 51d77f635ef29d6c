/*
 * Picks the entry at the number already owned, held at the last one: with 3 entries, owning 0
 * gives the first and owning 5 the third.
 */
#include "ui/build/shop_manager.h"

#include <algorithm>

#include "gamedata/units/shop_unit_data_model.h"
#include "units/units_manager.h"

const UnitInstance* ShopManager::GetShopUnitDataInstance(const ShopUnitDataItem& item, bool isNeedIgnoreFoundations) {
    if (item.UnitInstance.empty()) return nullptr;
    const auto owned = std::size_t(UnitsManager::GetCount(item.Sid, isNeedIgnoreFoundations));
    // Points into `item`, so it must not outlive that list.
    return &item.UnitInstance[std::min(owned, item.UnitInstance.size() - 1)];
}
