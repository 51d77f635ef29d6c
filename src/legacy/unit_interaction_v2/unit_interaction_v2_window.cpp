/*
 * Ties the title, upgrade, info and side panels into one building window and moves its content in
 * and out. InitialInitialize runs once to prepare the host functions and hand them to the panels.
 * InitializeFor then runs for each building: it cleans the panels, gives them the unit and fills
 * them, with the tabs last. Tutorial steps are passed on to the panels, and closing starts the
 * slide out but reports completion at once.
 */
#include "legacy/unit_interaction_v2/unit_interaction_v2_window.h"

#include "engine/motion/motion.h"
#include "interaction/interaction_system.h"
#include "legacy/unit_interaction_v2/side_panel.h"
#include "legacy/unit_interaction_v2/upgrade_panel.h"
#include "start/entry_point.h"
#include "tutorial/tutorial_manager.h"
#include "ui/facilities/purchase/unit_interaction_v3_purchasing_panel.h"
#include "ui/framework/ui_system.h"
#include "ui/main/main_dashboard_panel.h"

// ---- the content

void UnitInteractionV2MainPanel::Describe(Fields<UnitInteractionV2MainPanel>& f) {
    f("shownAt", &UnitInteractionV2MainPanel::_onAnchorPositionX);
    f("hiddenAt", &UnitInteractionV2MainPanel::_offAnchorPositionX);
}

// The running slide is killed first, so a window reopened while it slides out turns round from
// where it is instead of being pulled by two motions.
void UnitInteractionV2MainPanel::SlideTo(float x, float seconds) {
    _slide.Kill();
    _slide = Motion::Play(MoveAnchoredTo(this, OnlyX(x), seconds));
}

// ---- the window

void UnitInteractionV2Window::Describe(Fields<UnitInteractionV2Window>& f) {
    using W = UnitInteractionV2Window;
    f.Base<BuildingWindowBase>();
    f("titlePanel", &W::_titlePanel);
    f("upgradePanel", &W::_upgradePanel);
    f("infoPanel", &W::_infoPanel);
    f("sidePanel", &W::_sidePanel);
    f("mainPanel", &W::_mainPanel);
    f("aimHandlerPanel", &W::_aimHandlerPanel);
    f.Method("CloseWithRestoreCamera", &W::CloseWithRestoreCamera);
}

void UnitInteractionV2Window::InitialInitialize() {
    BuildingWindowBase::InitialInitialize();
    // The panels receive this changed copy, so all changes to it must be made before it is handed
    // out below.
    BuildingService::Host host = Host();
    host.TellsHastenedGoods = true;
    // Tells the server at once about the work that begins after the player has bought the missing materials.
    host.ReinitializePurchasing = [offer = host.ReinitializePurchasing](PurchasingService::ExternalParams request) {
        request.OnCompleted = [retry = std::move(request.OnCompleted)] {
            // The retry runs before the sync, so the work that it begins is already part of what
            // is sent.
            retry();
            EntryPoint::ForceSyncToServer();
        };
        return offer(std::move(request));
    };
    _upgradePanel->SupplyExternalDependency(host, [this] { _upgradePanel->OnStartCallback(); });
    _sidePanel->InitialInitialize(host);
    _infoPanel->SupplyExternalDependency(host);
}

void UnitInteractionV2Window::InitializeFor(UnitBase& unit, bool isAnother) {
    if (isAnother) InteractionSystem::CameraControl().AimAll(&unit, {}, AimSeconds, true);
    // Stops the motions and drops the selection of the previous building. Without this the recipe
    // bar could take a reused card for the one already selected and leave its panel unfilled.
    PanelsCleanUp();
    _titlePanel->Initialize(unit);
    _purchasingPanel->Initialize({});
    _upgradePanel->SetUnitBase(unit);
    // Handed over before Initialize, so that the search is known when the upgrade panel is filled.
    if (_params->SearchParams) _upgradePanel->SetSearchParams(*_params->SearchParams);
    _upgradePanel->Initialize();
    _infoPanel->SetUnitBase(unit);
    _infoPanel->Initialize();
    // A tab may raise its "show" event right here, so the upgrade and info panels connected to the
    // tabs are filled beforehand.
    _sidePanel->Initialize(unit, _params->SearchParams);
    _aimHandlerPanel->Initialize();
    _mainPanel->ShowAnimation();
}

/// Sets up the camera and the counters, also after the bank has closed, which leaves them as on the main screen.
void UnitInteractionV2Window::Show() {
    InteractionSystem::CameraControl().SetIsScaleBlock(true);
    UISystem::MainDashboardPanel()->Initialize(
        *this, {.TopLeftParams = {{.IsExperienceEnable = false,
                                   .IsHappyEnable = false,
                                   .IsTechnoEnable = TutorialManager::IsMainTutorialComplete()}},
                .TopRightParams = {{.IsIndicatorsButtonActive = false, .IsCoinActive = false}}});
}

void UnitInteractionV2Window::SetTutorialState(const TutorialParams& params) {
    // Passes the tutorial's step to both panels: each acts only on its own steps.
    _upgradePanel->SetTutorialState(params);
    // The side panel passes the step to the recipe bar, which ignores it while the bar is hidden.
    _sidePanel->SetTutorialState(params);
}

// ---- closing

void UnitInteractionV2Window::OnCleanUp() {
    _aimHandlerPanel->CleanUp();
    BuildingWindowBase::OnCleanUp();
}

void UnitInteractionV2Window::HideAnimation(std::function<void()> done) {
    _mainPanel->HideAnimation();  // the window closes without waiting for this
    done();
}

// Also runs at the start of InitializeFor, so it has to work on panels that have not been filled
// yet. After it the side panel has no unit, and a late call to its Collapse does nothing.
void UnitInteractionV2Window::PanelsCleanUp() {
    BuildingWindowBase::PanelsCleanUp();
    _upgradePanel->CleanUp();
    _sidePanel->CleanUp();
    _infoPanel->CleanUp();
}
