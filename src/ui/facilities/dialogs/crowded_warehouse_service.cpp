/*
 * Prepares the texts and icons for the full warehouse's dialog and finds the ways to gain more
 * room. Nothing is opened here: the caller gets a unit or a function and decides when to use it,
 * and an empty result means that there is no such way.
 */
#include "ui/facilities/dialogs/crowded_warehouse_service.h"

#include <algorithm>

#include "foundation/lookups/design_data.h"
#include "foundation/lookups/texts.h"
#include "foundation/text/object_extensions.h"
#include "gamedata/units/levelled_kinds.h"
#include "progression/search_action_helper.h"
#include "shop/shop_manager.h"
#include "ui/facilities/dialogs/crowded_warehouse_window.h"
#include "units/units_manager.h"

CrowdedWarehouseService::Params CrowdedWarehouseService::GetParams(const CrowdedWarehouseParams& request) {
    using PointerHelper::LoadLocale;
    Params params{.IconFieldParams = {},
                  .Title = LoadLocale("flash:1561557600"),
                  .TextDescription = LoadLocale("flash:1562318333"),
                  .BuildButtonText = LoadLocale("flash:1561557576"),
                  .UpgradeButtonText = LoadLocale("flash:1495555231739"),
                  .SellButtonText = LoadLocale("flash:1500627265280") + " " +
                                    ObjectExtensions::Abbreviate(request.CostOfMaterials.Value)};
    for (const auto& [sid, count] : request.Crowded) params.IconFieldParams.push_back({sid, count});
    return params;
}

UnitBase* CrowdedWarehouseService::FindStoreToUpgrade() {
    using namespace SearchActionHelper;
    std::vector<UnitBase*> stores = UnitsOfKinds(PointerHelper::LoadModel<StoreHouseDataModel>()->AllSids(), true);
    std::erase_if(stores, [](const UnitBase* store) { return store->UnitAdminData->IsLimitLevel(); });
    // Pairs compare the upgrade flag first and the level second, so an idle store of level 5 goes
    // before a level 2 store that is being upgraded.
    const auto order = [](const UnitBase* store) { return std::pair(store->IsUpgrade(), store->UnitData.Level()); };
    const auto lowest = std::ranges::min_element(stores, {}, order);
    return lowest == stores.end() ? nullptr : *lowest;
}

std::function<void()> CrowdedWarehouseService::WayToAnother() {
    // The first kind that offers a way wins. Stock goes before shop within one kind only, so an
    // earlier kind's shop offer is taken before a later kind's stored warehouse.
    for (const int sid : PointerHelper::LoadModel<StoreHouseDataModel>()->AllSids()) {
        if (UnitsManager::ContainsInStockBySid(sid)) return [sid] { SearchActionHelper::OpenStockWindowOnUnit(sid); };
        const ShopManager::Offer offer = ShopManager::OfferOf(sid);
        if (offer != ShopManager::Offer::None && offer != ShopManager::Offer::AllOwned)
            return [sid] { ShopManager::OpenShopWindow({sid}, false); };
    }
    return {};
}
