/*
 * Looks up shop items, logging misses.
 */
#include "gamedata/units/shop_unit_data_model.h"

#include "engine/core/log.h"

const ShopUnitDataItem* ShopUnitDataModel::GetItem(ItemId sid) const {
    const ShopUnitDataItem* item = ListModel::GetItem(sid);
    // Logs only sids that read as numbers; `IsContains` bypasses this check.
    if (const auto number = sid.As<int>(); number && !item) Log::Error("Not found shop data for {}", *number);
    return item;
}
