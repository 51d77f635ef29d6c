/*
 * Switches the units between their pictures and their plan diamonds, hiding animations and crops
 * while the plan is on, and records the mode in the shared UnitsLook.
 */
#include "units/parts/plan/plan_view_controller.h"

#include "units/parts/animation/unit_animation_component.h"
#include "units/parts/animation/unit_culture_component.h"
#include "units/parts/units_look.h"
#include "units/units_manager.h"

void PlanViewController::SetSchemeForUnits(bool isEnable) {
    if (UnitsLook::Exists()) UnitsLook::Get().IsSchemeActive = isEnable;
    for (const UnitBase* unit : UnitsManager::GetMany.All()) {
        isEnable ? unit->UnitView->EnableScheme() : unit->UnitView->DisableScheme();
        if (unit->AnimationComponent) unit->AnimationComponent->SetVisibility(!isEnable);
        if (unit->CultureComponent) unit->CultureComponent->ToggleCultureRenderers(!isEnable);
    }
}

bool PlanViewController::IsSchemeActive() {
    // Without a UnitsLook the mode is not recorded, so the answer is false.
    return UnitsLook::Exists() && UnitsLook::Get().IsSchemeActive;
}
