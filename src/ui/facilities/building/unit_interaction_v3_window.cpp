#include "ui/facilities/building/unit_interaction_v3_window.h"

#include <utility>

#include "engine/motion/motion.h"
#include "interaction/interaction_system.h"
#include "tutorial/tutorial_manager.h"
#include "ui/facilities/building/craft/craft_panel.h"
#include "ui/facilities/building/frame_panels.h"
#include "ui/facilities/building/upgrade/upgrade_panel.h"
#include "ui/facilities/purchase/unit_interaction_v3_purchasing_panel.h"
#include "ui/framework/counters/currency_dashboard.h"
#include "ui/framework/guidance/raycast_blocker.h"
#include "ui/framework/ui_system.h"

void UnitInteractionV3Window::Describe(Fields<UnitInteractionV3Window>& f) {
    using W = UnitInteractionV3Window;
    f.Base<BuildingWindowBase>();
    f("titlePanel", &W::_titlePanel);
    f("infoPanel", &W::_infoPanel);
    f("upgradePanel", &W::_upgradePanel);
    f("craftPanel", &W::_craftPanel);
    f("currencyDashboard", &W::_currencyDashboard);
    f("closeBackButton", &W::_closeBackButton);
    f("blur", &W::_backgroundUiBlur);
    f.Method("ShowUpgrade", &W::ShowUpgrade);
    f.Method("OnCloseBack", &W::OnCloseBack);
}

// ---- opening

void UnitInteractionV3Window::InitialInitialize() {
    BuildingWindowBase::InitialInitialize();
    _upgradePanel->SupplyExternalDependency(Host(), [this] { Start(ShowRunningUpgrade()); });
    _craftPanel->SupplyExternalDependency(Host());
    _infoPanel->SupplyExternalDependency(Host());
    _currencyDashboard->InitialInitialize({.IsAutoRefresh = true});
}

void UnitInteractionV3Window::InitializeFor(UnitBase& unit, bool isAnother) {
    _params->IsBackButton = false;
    _closeBackButton->ActivateButton(false);

    const bool startsWithUpgrade = InitializePanels(unit);
    if (startsWithUpgrade && _upgradePanel->IsNeedPreOpen()) _upgradePanel->ShowAnimation();
    EndAim();
    // Flies the camera only to another building. A second flight to the same one would forget where the camera came
    // from.
    if (_params->IsNeedAim && isAnother)
        Aim(unit, startsWithUpgrade);
    else
        OnAimComplete(startsWithUpgrade);
}

bool UnitInteractionV3Window::InitializePanels(UnitBase& unit) {
    using enum ActivePanelFromStart;
    const auto panels = UnitInteractionV3UnitService::GetParams(unit);
    const std::optional<SearchParams> search = _params->SearchParams;
    const ActivePanelFromStart start = search ? search->PanelFromStart : panels.FromStart;
    const bool startsWithUpgrade = panels.IsNeedUpgrade && start == Upgrade;

    PanelsCleanUp();
    if (!startsWithUpgrade) HideBlur();
    _titlePanel->Initialize(unit);
    PurchasingService::ExternalParams purchasing;
    purchasing.OnSearch = [this] { CloseButtonAction(); };
    _purchasingPanel->Initialize(purchasing);
    _currencyDashboard->Initialize();
    if (panels.IsNeedCraft && start == Crafting) {
        _craftPanel->SetUnitBase(unit);
        _craftPanel->Initialize(search.value_or(SearchParams()), panels.IsNeedUpgrade);
    }
    if (panels.IsNeedInfo) {
        _infoPanel->SetUnitBase(unit);
        _infoPanel->Initialize();
        if (start == Info) _infoPanel->ShowAnimation();
    }
    if (panels.IsNeedUpgrade) {
        _upgradePanel->SetUnitBase(unit);
        if (search && startsWithUpgrade) _upgradePanel->SetSearchParams(*search);
        _upgradePanel->Initialize();
    }
    return startsWithUpgrade;
}

void UnitInteractionV3Window::Refresh() {
    BuildingWindowBase::Refresh();
    _craftPanel->Refresh();
}

// ---- the camera

/// Flies the camera to the building. After `SightSeconds`, the window's panels have faded in, and recipes can be
/// dragged even while the camera still flies.
void UnitInteractionV3Window::Aim(const UnitBase& unit, bool startsWithUpgrade) {
    constexpr float SightSeconds = 0.25f;
    _isBlockingTaps = !TutorialManager::IsTutorialActive();
    if (_isBlockingTaps) {
        UISystem::UiRaycastBlocker().BlockAll();
        UISystem::UiRaycastBlocker().LetThrough(_closeBackButton->GetObject());  // nobody has to wait to leave
    }
    _craftPanel->SetBuildingThere(false);
    InteractionSystem::CameraControl().AimAll(&unit, {}, AimSeconds, true);
    // The end of the flight is timed here, since another aim would drop the camera's callback, and the taps would stay
    // blocked.
    _aim = Sequence().Wait(AimSeconds).EndWith(*this);
    if (_isBlockingTaps) _aim.CallAt(SightSeconds, [this] { _craftPanel->LetRecipesThrough(); });
    _aim.OnComplete([this, startsWithUpgrade] {
        EndAim();
        OnAimComplete(startsWithUpgrade);
    });
}

void UnitInteractionV3Window::EndAim() {
    _aim.Kill();
    if (std::exchange(_isBlockingTaps, false) && !TutorialManager::IsTutorialActive())
        UISystem::UiRaycastBlocker().Reset();
}

void UnitInteractionV3Window::OnAimComplete(bool startsWithUpgrade) {
    InteractionSystem::CameraControl().SetIsScaleBlock(true);
    _craftPanel->SetBuildingThere(true);
    if (!startsWithUpgrade) return;
    ShowBlur();
    _upgradePanel->ShowAnimation();
}

void UnitInteractionV3Window::ShowBlur() {
    _blur.Kill();
    if (!_backgroundUiBlur->GetObject().IsActiveSelf()) _backgroundUiBlur->SetAlpha(0);
    _backgroundUiBlur->GetObject().SetActive(true);
    _blur = Motion::Play(FadeTo(_backgroundUiBlur, 1, 0.3f).Ease(Ease::OutCubic));
}

void UnitInteractionV3Window::HideBlur() {
    _blur.Kill();
    _blur = Motion::Play(FadeTo(_backgroundUiBlur, 0, 0.15f).Ease(Ease::OutCubic));
    _blur.OnComplete([this] { _backgroundUiBlur->GetObject().SetActive(false); }).EndWith(*this);
}

// ---- from panel to panel

void UnitInteractionV3Window::ShowUpgrade() {
    if (!_params) return;
    _infoPanel->HideAnimation();
    _craftPanel->HideAnimation();
    ShowBlur();
    _upgradePanel->ShowAnimation();
    _params->IsBackButton = true;
    _closeBackButton->ActivateButton(true);
}

/// Shows the upgrade that has just begun, one frame later: a tutorial closes the window at once, and nothing should
/// flash up before.
Routine UnitInteractionV3Window::ShowRunningUpgrade() {
    const Ref<UnitBase> unit = _params ? _params->UnitBase : nullptr;
    co_await NextFrame();
    if (!unit || !IsReferenceEquals(*unit)) co_return;
    Params running(*unit);
    running.IsNeedAim = false;
    Reinitialize(&running);
}

void UnitInteractionV3Window::OnCloseBack() {
    const bool isReady = _params && _params->UnitBase && _params->UnitBase->IsReady();  // the rent has come meanwhile
    if (!_params || !_params->IsBackButton || isReady) return CleanUpWithRestoreCamera();
    Params back = *_params;
    Reinitialize(&back);
}

void UnitInteractionV3Window::SetTutorialState(const TutorialParams& params) {
    // Shows the upgrade panel for a tutorial's step about it: the window may have begun with another panel, or still be
    // waiting for the camera.
    if (params.TutorialProcess == TutorialProcess::Upgrade && !_upgradePanel->GetObject().IsActiveSelf()) ShowUpgrade();
    // Tells the tutorial's step to the upgrade panel and the craft panel, each of which reacts only to its own steps.
    _upgradePanel->SetTutorialState(params);
    _craftPanel->SetTutorialState(params);
}

// ---- closing

void UnitInteractionV3Window::OnCleanUp() {
    EndAim();
    HideBlur();
    BuildingWindowBase::OnCleanUp();
    OnCloseWindow.Raise();
}

void UnitInteractionV3Window::OnClosed() {
    BuildingWindowBase::OnClosed();
    _currencyDashboard->CleanUp();
}

void UnitInteractionV3Window::PanelsCleanUp() {
    BuildingWindowBase::PanelsCleanUp();
    _upgradePanel->CleanUp();
    _craftPanel->CleanUp();
    _infoPanel->CleanUp();
}
