#include "ui/main/collect/collection_confirmation_service.h"

#include <utility>

#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/texts.h"
#include "gamedata/units/facility_kinds.h"
#include "units/activities/resource_crafting_activity.h"
#include "units/parts/stand/unit_stand.h"
#include "units/unit_base.h"

namespace {
const ResourceCraftingActivity& CollectingOf(const UnitBase& unit) {
    return static_cast<const ResourceCraftingActivity&>(*unit.CraftingActivity);
}
}  // namespace

CollectionConfirmationService::Terms CollectionConfirmationService::TermsOf(const UnitBase& unit) {
    const ResourceAdminItem& resource = CollectingOf(unit).AdminItem();
    return {unit.UnitData.SId(), resource.Kick, resource.Outs};
}

IconFieldPanel::ParamsByDefault CollectionConfirmationService::GetParamsByDefault() {
    return {.Title = PointerHelper::LoadLocale("flash:1565882170")};
}

Vec2 CollectionConfirmationService::PreviewPosition(const UnitBase& unit) {
    return unit.UnitView->AimTargetPosition();
}

CollectionConfirmationService::Params CollectionConfirmationService::GetParams(UnitBase& unit) {
    _unitBase = &unit;
    unit.IlluminationComponent->Start(true);
    const ResourceAdminItem& resource = CollectingOf(unit).AdminItem();
    Params params{PreviewPosition(unit)};
    for (const ScriptableIntInt& cost : resource.Kick) params.CostParams.Items.push_back({cost.Key, cost.Value});
    for (const ScriptableIntInt& yield : resource.Outs)
        if (!AdminDataHelper::IsExperience(yield.Key)) params.IncomeParams.Items.push_back({yield.Key, yield.Value});
    return params;
}

void CollectionConfirmationService::ResetState() {
    const Ref<UnitBase> unit = std::exchange(_unitBase, nullptr);
    if (!unit) return;
    unit->IlluminationComponent->Stop();
    // Hides the progress circle over the tree or rock, unless workers are on their way there.
    if (CollectingOf(*unit).Status() != CollectionStatus::InWay) unit->UnitStand->SetProgressState(ProgressState::None);
}
