/*
 * Makes the camera, tap and effect components known by type, then adds one question and two
 * actions for test scripts. The scripts work through `CameraControl()`, so they read and aim
 * whichever camera is in charge at that moment.
 */
#include "interaction/interaction_start.h"

#include <cmath>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/app/operations.h"
#include "interaction/effects/outline_renderer.h"
#include "interaction/effects/vignette.h"
#include "interaction/interaction_system.h"
#include "interaction/raycast_system.h"
#include "units/units_manager.h"

namespace {

double Rounded(float value) {
    // Keeps three decimals, so 1.23456 becomes 1.235. Widening to double first keeps float noise
    // out of the answer.
    return std::round(double(value) * 1000) / 1000;
}

Json View() {
    const CameraControlBase& camera = InteractionSystem::CameraControl();
    return {{"x", Rounded(camera.Position().x)},
            {"y", Rounded(camera.Position().y)},
            {"size", Rounded(camera.OrthographicSize())}};
}

/// The first unit of the kind that a test script names by its sid.
UnitBase& UnitOf(const Words& words) {
    UnitBase* unit = UnitsManager::GetSingle.BySid(words.Int(0));
    // Throwing spares the callers a null check, as `UnitOf` returns a reference.
    if (!unit) throw std::runtime_error("there is no such unit");
    return *unit;
}

}  // namespace

void StartInteraction() {
    ComponentTypes& types = ComponentTypes::Get();
    types.Register<InteractionSystem>();
    types.Register<RaycastSystem>();
    types.Register<OutlineRenderer>();
    types.Register<Vignette>();

    Operations& operations = Operations::Get();
    operations.AddQuestion("view", View);
    operations.AddAction("aim SID", [](const Words& words) {
        // The last argument stores the view from before, which `aim-back` needs to return to.
        InteractionSystem::CameraControl().AimAll(&UnitOf(words), {}, 0.5f, true);
    });
    operations.AddAction("aim-back", [] { InteractionSystem::CameraControl().RestoreAimAll(0.5f); });
}
