#include "progression/search_system.h"

#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/pointer_helper.h"
#include "ui/framework/windows/window_manager_helper.h"

void SearchSystem::SearchByPurchasing(int materialSid) {
    // TODO: search: this is only the last resort, for what has no source in the city.
    if (const MaterialDataItem* material = AdminDataHelper::GetMaterialData(materialSid))
        WindowManagerHelper::OpenTitleDescriptionDialog(PointerHelper::LoadLocale(material->Description),
                                                        PointerHelper::LoadTitle(materialSid));
}
