/*
 * Splits one set of service params between an info column and a cost column, and leaves the
 * buttons to the base class. Initialize fills the columns and the buttons; ShowAnimation then
 * activates the panel and fits the height of one column to the other. CleanUp empties the columns
 * before the base drops the unit and hides the panel.
 */
#include "ui/facilities/building/upgrade/upgrade_panel.h"

#include "ui/facilities/building/upgrade/upgrade_cost_panel.h"
#include "ui/facilities/building/upgrade/upgrade_info_panel.h"
#include "ui/framework/guidance/finger_pointer.h"
#include "ui/framework/windows/shows_world.h"

void UnitInteractionV3UpgradePanel::Describe(Fields<UnitInteractionV3UpgradePanel>& f) {
    f.Base<UpgradePanelBase>();
    f("infoPanel", &UnitInteractionV3UpgradePanel::_infoPanel);
    f("costPanel", &UnitInteractionV3UpgradePanel::_costPanel);
}

void UnitInteractionV3UpgradePanel::Initialize() {
    const UnitInteractionV3UpgradeService::Params params = GetParams();
    // The panel is wide only with infrastructure params that are not collapsed. GetParams removes
    // those params for a zone of land, so a zone gets the narrow state.
    const bool isWide = params.CostParams.InfraParams && !params.CostParams.IsCollapsed;
    _infoPanel->SetWideState(isWide);
    _costPanel->SetWideState(isWide);
    _infoPanel->Initialize(params.InfoParams);
    _costPanel->Initialize(params.CostParams);
    InitButtons(params);
    if (_searchParams) ShowAnimation();
    ShowsWorld(*this, {Shown::Buildings}, [this] {
        // CleanUp sets the service's unit to null, so the callback checks for one before it
        // fetches fresh params.
        if (Service.Unit()) _costPanel->ShowNeededBuildings(GetParams().CostParams);
    });
}

UnitInteractionV3UpgradeService::Params UnitInteractionV3UpgradePanel::GetParams() {
    UnitInteractionV3UpgradeService::Params params = Service.GetParams();
    // For a zone of land, the cost column names the needed building in words instead of showing it.
    if (params.InfoParams.ZoneSizeParams) params.CostParams.InfraParams.reset();
    return params;
}

void UnitInteractionV3UpgradePanel::ShowAnimation(std::function<void()>) {
    // A second call while the panel is active neither replays the animations nor highlights the
    // button again.
    if (GetObject().IsActiveSelf()) return;
    SetActive(true);
    _infoPanel->ShowAnimation();
    _costPanel->ShowAnimation();
    // The info column receives the cost column's content height and returns the height that the
    // cost column then takes.
    _costPanel->SetHeight(_infoPanel->FitHeight(_costPanel->GetTotalContentHeight()));
    if (_searchParams) HighlightButton();
}

void UnitInteractionV3UpgradePanel::CleanUp() {
    _infoPanel->CleanUp();
    _costPanel->CleanUp();
    UpgradePanelBase::CleanUp();
}

// ---- tutorials

void UnitInteractionV3UpgradePanel::SetTutorialState(const BuildingTutorialParams& params) {
    UpgradePanelBase::SetTutorialState(params);
    if (params.TutorialProcess != BuildingTutorialProcess::Upgrade) return;
    // Stops the earlier routine, so that a repeated call does not leave two fingers waiting.
    _finger.Stop();
    _finger = Start(ShowFinger(params.TapFingerDelay));
}

void UnitInteractionV3UpgradePanel::NotEnoughTechnoAnimation() {
    _costPanel->NotEnoughTechnoAnimation();
}

/// Shows the tutorial's finger on the start button after `delay` seconds. The routine ends when the panel is hidden.
Routine UnitInteractionV3UpgradePanel::ShowFinger(int delay) {
    co_await Seconds(delay);
    FingerPointer::PlayAnimation(FingerPointer::FingerType::Tap, *RectTransform::Of(StartButton()),
                                 FingerPointer::FingerTurn::Top, true);
}
