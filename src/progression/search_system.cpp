#include "progression/search_system.h"

#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/pointer_helper.h"
#include "progression/search_action_helper.h"
#include "ui/framework/windows/window_manager_helper.h"
#include "units/units_manager.h"
#include "world/zones/territory_view_component.h"

void SearchSystem::SearchByPurchasing(int materialSid) {
    // TODO: search: this is only the last resort, for what has no source in the city.
    if (const MaterialDataItem* material = AdminDataHelper::GetMaterialData(materialSid))
        WindowManagerHelper::OpenTitleDescriptionDialog(PointerHelper::LoadLocale(material->Description),
                                                        PointerHelper::LoadTitle(materialSid));
}

void SearchSystem::SearchByInfrastructureRequirement(const InfrastructureRequirement& requirement) {
    // TODO: search: related kinds, then the stock, closed zones and the shop.
    Units found = UnitsManager::GetMany.ByZoneState(requirement.Sid, true);
    if (UnitBase* zone = UnitsManager::GetZone.GetZoneUnitBySid(requirement.Sid))
        found = TerritoryViewComponent::Of(*zone).IsInteractable() ? Units{zone} : Units{};
    for (UnitBase* unit : found)
        if (unit->UnitData.Level() < requirement.Level)
            return SearchActionHelper::OpenUnitInteractionWindowOnUpgradePanel(*unit);
    WindowManagerHelper::OpenTitleDescriptionDialog(PointerHelper::LoadLocale("flash:1587975420"), {});
}
