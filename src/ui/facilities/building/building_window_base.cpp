/*
 * Carries the life of a window that shows one building, from loading to closing. Initialize
 * compares the request with the building on show, leaves the old one if they differ, stores the
 * new parameters and lets the derived class fill its panels. `_params` is the shared state: it
 * tells which building is shown, and it is emptied as soon as the window starts to close. Entering
 * hides the bubbles and timer and darkens the edges, and leaving brings the bubbles and timer
 * back. The panels are cleaned up later, in OnClosed.
 */
#include "ui/facilities/building/building_window_base.h"

#include <utility>

#include "foundation/lifecycle/play_state.h"
#include "interaction/effects/vignette.h"
#include "interaction/interaction_system.h"
#include "progression/search_action_helper.h"
#include "ui/facilities/purchase/unit_interaction_v3_purchasing_panel.h"
#include "ui/framework/guidance/arrows.h"
#include "units/bubbles/unit_notification_component.h"
#include "units/parts/unit_timer_component.h"
#include "units/units_manager.h"
#include "world/zones/territory_view_component.h"

namespace {
// The switch for notifications by distance works even without a unit; the unit's own bubble and
// timer are skipped when the unit or the part is missing.
void ShowBubblesAndTimer(const UnitBase* unit, bool isShown) {
    UnitsManager::GetByDistance.SetNotificationsActive(isShown);
    if (unit && unit->NotificationComponent) unit->NotificationComponent->SetActivity(isShown);
    if (unit && unit->TimerComponent) unit->TimerComponent->SetActivity(isShown);
}

/// Flies the camera to a piece of land whose opening was paid for, unless the player sees that land already.
void ShowPaidLand(const UnitBase& land) {
    constexpr float Margin = 0.15f;  // the part of the screen that the counters and buttons cover
    if (!(land.IsUpgrade() || land.IsReadyUpgrade()) || PlayState::IsTutorialActive()) return;
    const Vec2 place = land.UnitView->AimTargetPosition();
    const Rect view = InteractionSystem::CameraControl().GetCamera()->View();
    // The margin is taken off each side: a view of 20 by 10 loses 3 left and right and 1.5 above
    // and below, so land within the middle 14 by 7 counts as seen.
    const Vec2 margin = view.Size() * Margin;
    if (!Rect{view.Min + margin, view.Max - margin}.Contains(place)) SearchActionHelper::FlyTo(place, {});
}
}  // namespace

void BuildingWindowBase::Describe(Fields<BuildingWindowBase>& f) {
    f.Base<IWindow>();
    f("purchasingPanel", &BuildingWindowBase::_purchasingPanel);
    f("vignettePower", &BuildingWindowBase::_vignettePower);
}

// ---- opening

Routine BuildingWindowBase::LoadDependency(Ref<Params>) {
    co_await _purchasingPanel->LoadDependency();
}

void BuildingWindowBase::InitialInitialize() {
    _purchasingPanel->InitialInitialize();
}

BuildingService::Host BuildingWindowBase::Host() {
    // The callbacks hold `this`, so the services that keep them must not call them after the
    // window is gone.
    return {.CleanUp = [this](const UnitBase& unit) { CleanUp(unit); },
            .CleanUpWithRestoreCamera = [this](const UnitBase& unit) { CleanUpWithRestoreCamera(unit); },
            .ReinitializePurchasing =
                [this](PurchasingService::ExternalParams request) {
                    return _purchasingPanel->Reinitialize(std::move(request));
                }};
}

void BuildingWindowBase::Initialize(Params* params) {
    if (!params) throw std::invalid_argument("UnitInteractionWindow  @params == null");
    if (!params->UnitBase) return CleanUp();  // the building has gone while the request waited
    UnitBase& unit = *params->UnitBase;
    // Has to be asked before `_params` is overwritten, or each request would seem to be for the
    // building on show. After closing, `_params` is empty, so reopening the same building counts
    // as another one.
    const bool isAnother = !IsReferenceEquals(unit);
    if (isAnother) {
        LeaveBuilding();
        // Set only for another building: a repeated request for the same one keeps the way in
        // which the player first arrived.
        _isSearched = params->SearchParams.has_value();
    }
    _params = *params;
    EnterBuilding(unit);
    InitializeFor(unit, isAnother);
}

void BuildingWindowBase::EnterBuilding(UnitBase& unit) const {
    constexpr float VignetteDelay = 0.2f;
    unit.PlayAudioClip(*this);
    WorldArrowService::Reset();
    if (auto* zone = dynamic_cast<TerritoryViewComponent*>(unit.UnitView.get())) zone->OnOpenWindow();
    ShowBubblesAndTimer(&unit, false);
    InteractionSystem::Vignette().Fade(_vignettePower, AimSeconds, VignetteDelay);
}

void BuildingWindowBase::Refresh() {
    _purchasingPanel->Refresh();
}

// ---- closing

void BuildingWindowBase::CleanUp(const UnitBase& unit) {
    if (IsReferenceEquals(unit)) CleanUp();
}

void BuildingWindowBase::CleanUpWithRestoreCamera(std::function<void()> callback) {
    constexpr float AimBackSeconds = 0.6f;
    CleanUp();
    CameraControlBase& camera = InteractionSystem::CameraControl();
    // Closing does not touch `_isSearched`, so it can still be read here. A searched building gets
    // back only the camera's size, any other the whole earlier aim.
    _isSearched ? camera.RestoreAimSize(AimBackSeconds, std::move(callback))
                : camera.RestoreAimAll(AimBackSeconds, std::move(callback));
}

void BuildingWindowBase::CleanUpWithRestoreCamera(const UnitBase& unit) {
    if (!IsReferenceEquals(unit)) return;
    // The capture copies the reference before the call, because closing empties `_params`. The
    // callback runs after the flight and checks again that the land still exists.
    CleanUpWithRestoreCamera([land = _params->UnitBase] {
        if (land && land->Class() == UnitClass::ZoneUnit) ShowPaidLand(*land);
    });
}

void BuildingWindowBase::OnCleanUp() {
    LeaveBuilding();
    InteractionSystem::Vignette().Fade(0, 0, 0);
    InteractionSystem::CameraControl().SetIsScaleBlock(false);
}

/// Cleans up the panels only when the window has closed, since they are still seen while it fades.
void BuildingWindowBase::OnClosed() {
    PanelsCleanUp();
    _purchasingPanel->ReleaseDependency();
}

void BuildingWindowBase::LeaveBuilding() {
    // Makes a second call harmless, such as closing after the building was left already.
    if (!_params) return;
    // Read before the reset, which drops the reference. It is null when the building has gone; the
    // general notifications still come back then.
    const UnitBase* unit = _params->UnitBase.Get();
    _params.reset();
    UiArrowService::ResetIn(GetObject());
    ShowBubblesAndTimer(unit, true);
    if (auto* zone = unit ? dynamic_cast<TerritoryViewComponent*>(unit->UnitView.get()) : nullptr)
        zone->OnCloseWindow();
}

void BuildingWindowBase::PanelsCleanUp() {
    _purchasingPanel->CleanUp();
}
