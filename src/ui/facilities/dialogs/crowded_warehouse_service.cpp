#include "ui/facilities/dialogs/crowded_warehouse_service.h"

#include "foundation/lookups/design_data.h"
#include "foundation/lookups/texts.h"
#include "foundation/text/object_extensions.h"
#include "gamedata/units/levelled_kinds.h"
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
    UnitBase* lowest = nullptr;
    for (const int sid : PointerHelper::LoadModel<StoreHouseDataModel>()->AllSids()) {
        UnitBase* store = UnitsManager::GetSingle.BySid(sid);
        if (!store || store->UnitAdminData->IsLimitLevel()) continue;
        if (!lowest || store->UnitData.Level() < lowest->UnitData.Level()) lowest = store;
    }
    return lowest;
}
