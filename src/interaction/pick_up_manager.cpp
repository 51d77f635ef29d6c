/*
 * Remembers the unit under the finger at the press, and passes the release on to it if the press
 * was short and did not drag.
 */
#include "interaction/pick_up_manager.h"

#include "engine/core/clock.h"
#include "engine/core/log.h"
#include "units/unit_base.h"

void PickUpManager::SetUpClickedUnit(Object* mouseDownedObject) {
    _activeUnitBase = mouseDownedObject ? mouseDownedObject->Get<UnitBase>() : nullptr;
}

void PickUpManager::OnUpdate() {
    // Counts on between presses too; `MouseDown` sets it back to 0.
    _holdTime += Clock::Get().SmoothFrameTime();
}

void PickUpManager::MouseUp() {
    // The click needs the unit, so it is forgotten only afterwards.
    TryClick();
    _activeUnitBase = nullptr;
}

void PickUpManager::TryClick() {
    constexpr float ClickTime = 0.2f;  // longer is no tap
    if (!_activeUnitBase || _holdTime > ClickTime || RaycastSystem::Instance().IsDrag()) return;
    if (_activeUnitBase->ReplaceComponent && _activeUnitBase->ReplaceComponent->OnUndiscoveredTerritory()) return;
    try {
        _activeUnitBase->MouseUp();
    } catch (const std::exception& e) {
        // The unit may be gone by now, through its own `MouseUp`.
        Log::Error("the tap on {} failed: {}", _activeUnitBase ? _activeUnitBase->GetObject().Name : "a unit",
                   e.what());
    }
}
