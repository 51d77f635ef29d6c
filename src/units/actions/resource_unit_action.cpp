/*
 * Clears a resource in two taps: the first fills the confirmation panel, and a second on the same
 * unit, once the panel has been seen, starts the job. Missing materials lead to a purchase, whose
 * completion calls Collect again. The shared panel, not this class, tells whether a tap repeats
 * the last one.
 */
#include "units/actions/resource_unit_action.h"

#include "foundation/debug/debug_options.h"
#include "foundation/lifecycle/play_state.h"
#include "ui/facilities/purchase/purchasing_window.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/collect/collection_confirmation_panel.h"
#include "units/activities/resource_crafting_activity.h"
#include "units/parts/stand/unit_stand.h"
#include "units/unit_base.h"
#include "units/workers/techno_manager.h"

// The cast is unchecked, so this action belongs on units whose CraftingActivity exists and is a
// ResourceCraftingActivity.
ResourceCraftingActivity& ResourceUnitAction::Activity() const {
    return static_cast<ResourceCraftingActivity&>(*_unit.CraftingActivity);
}

void ResourceUnitAction::Click() {
    if (!IsClickable()) return;
    CollectionConfirmationPanel& panel = *UISystem::CollectionConfirmationPanel();
    if (DebugOptions::Current().Show_Sid_Id_Resources) return panel.InitializeInDebugMode(_unit);
    if (PlayState::AdministrationModeEnabled() || !_unit.IsSimpleStage()) return;
    if (!panel.IsIdenticalClick(_unit)) {
        if (Activity().IsEnoughCapacity()) panel.Initialize(_unit);
    } else if (panel.HasBeenSeen()) {
        Collect();
    }
}

void ResourceUnitAction::Collect() {
    if (!TechnoManager::TryStartJob(_unit, Activity(), false)) {
        // Missing materials return early, so the panel is not reset until the purchase is
        // completed or cancelled. Other failures are logged and reset the panel.
        if (!Activity().IsEnoughMaterialsOnStock()) return OfferWhatIsMissing();
        Log::Info("Kicks not available");
    }
    UISystem::CollectionConfirmationPanel()->ResetState();
}

void ResourceUnitAction::OfferWhatIsMissing() {
    const Int2 size = _unit.ReplaceComponent->UnitSize();
    _unit.UnitStand->SetProgressState(ProgressState::InProgress, {.Length = size.x, .Width = size.y});
    PurchasingService::ExternalParams params;
    params.Requirements = Activity().GetRequirements();
    // The unit may be gone when the purchase ends, hence the check on the Ref.
    params.OnCompleted = [self = Ref<ResourceUnitAction>(this)] {
        if (self) self->Collect();
    };
    params.OnCanceled = [] { UISystem::CollectionConfirmationPanel()->ResetState(); };
    params.TransactionContext.Target = _unit.UnitData.SId();
    WindowManager::AddUnique<PurchasingWindow>(WindowPriority::OverOtherWindowsWithHide, std::move(params));
}
