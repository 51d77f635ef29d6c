/*
 * Remembers which unit was tapped first and keeps it lit until the panel is reset. `Initialize`
 * marks the unit and watches the camera, `IsIdenticalClick` recognises the second tap, and
 * `ResetState` undoes both.
 */
#include "ui/framework/collection_confirmation_panel.h"

#include <glm/geometric.hpp>
#include <utility>

#include "engine/core/log.h"
#include "interaction/interaction_system.h"
#include "units/activities/resource_crafting_activity.h"
#include "units/parts/stand/unit_stand.h"
#include "units/unit_base.h"

void CollectionConfirmationPanel::Initialize(UnitBase& unit) {
    // Darkens the previous unit and ends its camera subscription before the members are
    // overwritten.
    ResetState();
    _unit = &unit;
    unit.IlluminationComponent->Start(true);
    CameraControlBase& camera = InteractionSystem::CameraControl();
    const Vec2 start = camera.GetCamera()->GetObject().Position();
    _cameraMovement = camera.CameraMovement.Subscribe(this, [this, start](Vec2 position) {
        constexpr float Tolerance = 0.5f;
        // Measured from where the camera stood at the tap, so small jitters do not add up, but a
        // slow drift beyond 0.5 does reset.
        if (glm::distance(position, start) > Tolerance) ResetState();
    });
}

void CollectionConfirmationPanel::InitializeInDebugMode(const UnitBase& unit) {
    Log::Info("SID: {} \nID: {}", unit.UnitData.SId(), unit.UnitData.Id());
}

bool CollectionConfirmationPanel::IsIdenticalClick(const UnitBase& unit) const {
    return _unit.Get() == &unit;
}

void CollectionConfirmationPanel::ResetState() {
    InteractionSystem::CameraControl().CameraMovement.Unsubscribe(_cameraMovement);
    // Empties the member first, so a repeated call finds no unit and leaves early.
    const Ref<UnitBase> unit = std::exchange(_unit, nullptr);
    if (!unit) return;
    unit->IlluminationComponent->Stop();
    // The circle stays while workers are on their way.
    if (static_cast<ResourceCraftingActivity&>(*unit->CraftingActivity).Status() != CollectionStatus::InWay)
        unit->UnitStand->SetProgressState(ProgressState::None);
}
