/*
 * Builds the row params for two lists, the stock's and the port's. Both go through ListMaterials,
 * which drops what may not be shown, fills in the common values and sorts by rank. Each service
 * passes its own condition and then adds the click actions. The port also puts its goods in a
 * single category and keeps the amounts it listed, from which OverrideCount works out the effect
 * of a planned trade.
 */
#include "ui/facilities/stock/materials/material_stock_section_service.h"

#include <algorithm>

#include "content/content_manager.h"
#include "economy/stock/stock_manager.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/pictures.h"
#include "progression/updates_manager.h"
#include "ui/facilities/stock/sale/stock_remove_window.h"
#include "ui/framework/windows/window_manager.h"

namespace {

// Gives "30/100" or "30". MaterialStockItem looks for the slash to decide how to write later
// amounts, so the form matters beyond display.
std::string AmountOfRoom(int amount, bool isLimited) {
    return isLimited ? fmt::format("{}/{}", amount, StockManager::Data().Volume()) : std::to_string(amount);
}

bool IsOfThisWorld(const MaterialDataItem& material) {
    const std::vector<int>& downloaded = ContentManager::DownloadedUpdatesRelatedToCurrentWorld();
    return std::ranges::any_of(UpdatesManager::StartedUpdatesData(), [&](const UpdateData* update) {
        // The update must have started and also be downloaded for this world. The first is matched
        // by Id, the second by Order.
        return update->Id == material.Update && std::ranges::count(downloaded, update->Order) > 0;
    });
}

/// Lists the materials that the stock may show at all and for which `isListed` is true.
MaterialList ListMaterials(const OrderedMap<int, int>& amounts, bool (*isListed)(const MaterialDataItem&)) {
    MaterialList list;
    for (const auto& [sid, amount] : amounts) {
        const MaterialDataItem* material = AdminDataHelper::GetMaterialData(sid);
        // Materials with an amount of 0 are left out, so IsEmpty can keep its default of false in
        // the params below.
        if (amount == 0 || !material || !material->IsViewInStock || !isListed(*material)) continue;
        if (!AdminDataHelper::IsMaterial(sid)) continue;
        list.push_back({.Sid = sid,
                        .Order = material->Order,
                        .Icon = IconHelper::LoadIcon(sid),
                        .Count = AmountOfRoom(amount, material->IsLimitedByStock),
                        .CountFromCapacity = MaterialStockItem::PartOfVolume(amount),
                        .IsFavorite = StockManager::Data().IsFavorite(sid),
                        .IsFree = AdminDataHelper::IsFree(sid),
                        .Category = material->Category,
                        .ChangeFavoriteState = std::bind_front(MaterialStockSectionService::ChangeFavoriteState, sid)});
    }
    // Favourites come first, then goods that aren't free, then by Order. Entries of equal rank
    // keep the order of the amounts.
    std::ranges::stable_sort(list, {}, [](const MaterialStockItem::Params& entry) { return entry.Rank(); });
    return list;
}

}  // namespace

// ---- the stock

MaterialList MaterialStockSectionService::GetParams() {
    // The condition is passed as a plain function pointer, so this lambda can't capture anything.
    MaterialList list = ListMaterials(StockManager::Data().All(), [](const MaterialDataItem& material) {
        return material.ForGlobalStock || material.IsTransportable || IsOfThisWorld(material);
    });
    // Other rows keep an empty action, which the row checks for before it calls it.
    for (MaterialStockItem::Params& entry : list)
        if (AdminDataHelper::IsLimitedByStock(entry.Sid))
            entry.OnClickAction = std::bind_front(RemoveMaterial, entry.Sid);
    return list;
}

void MaterialStockSectionService::ChangeFavoriteState(int sid, bool value) {
    StockManager::Data().SetFavoriteState(sid, value);
}

void MaterialStockSectionService::RemoveMaterial(int sid) {
    // The count is read at the click and not when the list was built, so the window starts from
    // the present amount.
    WindowManager::AddUniqueWithBlock<StockRemoveWindow>(
        WindowPriority::OverOtherWindows, StockRemoveWindow::Params(sid, StockManager::Data().Count(sid)));
}

// ---- the port

MaterialList MaterialPortSectionService::GetParams(const std::function<void(int)>& onClickAction) {
    // Kept for OverrideCount, which therefore needs a call of GetParams before it.
    _collection = StockManager::Data().All();
    MaterialList list = ListMaterials(_collection, [](const MaterialDataItem& material) {
        return material.IsTransportable && !material.ForGlobalStock;
    });
    for (MaterialStockItem::Params& entry : list) {
        // Replaces the text from ListMaterials, so that port rows show the room even for goods
        // that the stock doesn't limit.
        entry.Count = AmountOfRoom(_collection.Get(entry.Sid), true);
        // With one category for all entries, a choice by category can't split the port's list.
        entry.Category = MaterialCategory::Industry;
        // bind_front stores its own copy of the function, so the caller's may go out of scope.
        entry.OnClickAction = std::bind_front(onClickAction, entry.Sid);
    }
    return list;
}

void MaterialPortSectionService::OverrideCount(MaterialStockItem& item, ScriptableIntInt virtualTransaction) const {
    const auto [sid, change] = virtualTransaction;
    // Changes the text alone and leaves the stock as it is. With 40 listed, a change of -15 and a
    // room of 100, a limited material shows "25/100".
    item.OverrideCount(AmountOfRoom(_collection.Get(sid) + change, AdminDataHelper::IsLimitedByStock(sid)));
}
