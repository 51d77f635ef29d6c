/*
 * Reads amounts, cells and favorites directly from the stock container, without a copy of its own,
 * so answers follow each change at once. The setters mark the record they touch as changed.
 */
#include "economy/stock/stock_data_service.h"

#include <algorithm>

#include "economy/stock/stock_manager.h"
#include "foundation/lookups/admin_data_helper.h"

int StockDataService::Count(int sid) const {
    return _stock[sid];
}
int StockDataService::Volume() const {
    return Count(StockManager::Volume);
}
OrderedMap<int, int> StockDataService::All() const {
    return _stock.All();
}
OrderedMap<int, int> StockDataService::Currency() const {
    OrderedMap<int, int> currency;
    // Walks only the table for all worlds. A currency that was spent down to 0 can still be
    // listed, because `Set` keeps existing entries.
    for (const auto& [sid, amount] : _stock.UserData.StockMaterials)
        if (AdminDataHelper::isBuck(sid) || AdminDataHelper::IsCoin(sid)) currency[sid] = amount;
    return currency;
}
int StockDataService::WorkersAvailableCount() const {
    // Two materials together make up the idle workers: 2 of one and 3 of the other give 5.
    return Count(AdminDataHelper::WorldData().Constant.Techno) + Count(StockManager::Workers);
}

int StockDataService::CountAvailableCells() const {
    return _stock.WorldData.CountAvailableCells;
}
void StockDataService::SetCountAvailableCells(int cells) {
    _stock.WorldData.CountAvailableCells = cells;
    _stock.WorldData.SetDirty();
}

bool StockDataService::IsFavorite(int sid) const {
    const auto& favorites = _stock.UserData.FavoriteSids;
    return std::find(favorites.begin(), favorites.end(), sid) != favorites.end();
}
void StockDataService::SetFavoriteState(int sid, bool value) {
    // Leaving early when nothing changes keeps a sid from being listed twice.
    if (IsFavorite(sid) == value) return;
    auto& favorites = _stock.UserData.FavoriteSids;
    if (value)
        favorites.push_back(sid);
    else
        std::erase(favorites, sid);
    _stock.UserData.SetDirty();
}
