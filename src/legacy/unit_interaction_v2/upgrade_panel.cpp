/*
 * Fills one column from a single set of upgrade parameters and then follows the upgrade as it
 * starts. `Initialize` hands each part of the parameters to a child panel and decides whether the
 * price is visible. `OnStartCallback` asks for fresh parameters, but updates just the time and the
 * buttons before it folds the price away. Showing and hiding the panel also decide whether the tab
 * carries the quest mark.
 */
#include "legacy/unit_interaction_v2/upgrade_panel.h"

#include "economy/stock/stock_manager.h"
#include "foundation/lookups/texts.h"
#include "legacy/unit_interaction_v2/folding_cost.h"

void UnitInteractionV2UpgradePanel::Describe(Fields<UnitInteractionV2UpgradePanel>& f) {
    using P = UnitInteractionV2UpgradePanel;
    f.Base<UpgradePanelBase>();
    f("title", &P::_title);
    f("bs", &P::_bs);
    f("boost", &P::_boostPanel);
    f("unlock", &P::_unlockPanel);
    f("income", &P::_progressionIncomePanel);
    f("price", &P::_price);
    f("costPanel", &P::_costPanel);
    f("timePanel", &P::_timePanel);
    f("infrastructure", &P::_infrastructureRequirementsPanel);
    f("zoneSize", &P::_zoneSizePanel);
    f("questMarkerOnSideBar", &P::_questMarkerOnSideBar);
    f("collapseCostTime", &P::_collapseCostTime);
    f.Event("start", &P::_startEvent);
    f.Method("Show", &P::Show);
    f.Method("Hide", &P::Hide);
}

void UnitInteractionV2UpgradePanel::Initialize() {
    const auto params = UnitInteractionV2UpgradeService::GetParams(Service);
    const UpgradeInfoParams& gains = params.InfoParams;
    _title->SetText(gains.Title);
    _bs->SetSprite(gains.Bs.Get());
    // The parent is switched as well, so that nothing around the image stays behind when there is
    // no sprite.
    _bs->GetObject().Parent()->SetActive(bool(gains.Bs));
    _boostPanel->Initialize(gains.BoostParams);
    _unlockPanel->Initialize(gains.UnlockParams);
    _progressionIncomePanel->Initialize(gains.IncomeParams);
    _zoneSizePanel->Initialize(gains.ZoneSizeParams);
    _costPanel->InitialInitialize({PointerHelper::LoadLocale("flash:1493975021476")});
    _costPanel->Initialize(params.CostParams.CostParams);
    _infrastructureRequirementsPanel->Initialize(params.CostParams.InfraParams);
    // The price is visible if there is a cost or a needed building, but not during an upgrade. A
    // panel filled while the upgrade runs therefore starts without it, and needs no folding.
    ShowCost(*_price, !gains.IsUpgrading && (params.CostParams.CostParams || params.CostParams.InfraParams));
    _timePanel->Initialize(gains.TimeParams);
    InitButtons(params);
    // The tab carries the mark until `ShowAnimation` brings the panel up and decides again.
    ShowMarkOnSideBar(true);
}

void UnitInteractionV2UpgradePanel::OnStartCallback() {
    const auto params = UnitInteractionV2UpgradeService::GetParams(Service);
    _timePanel->Initialize(params.InfoParams.TimeParams);
    InitButtons(params);
    // A fold that still runs is stopped first, or two sequences would change the same object.
    _sequence.Kill();
    _sequence = FoldCost(*_price, {.FadeTime = _collapseCostTime, .FoldTime = _collapseCostTime});
    _startEvent.Raise();
}

void UnitInteractionV2UpgradePanel::ShowAnimation(std::function<void()>) {
    SetActive(true);
    // The upgrade button can show the mark itself in its default state. In any other state the tab
    // keeps it.
    ShowMarkOnSideBar(_currentButtonState != ButtonState::Default);
    if (_searchParams && _searchParams->PanelFromStart == ActivePanelFromStart::Upgrade) HighlightButton();
}

void UnitInteractionV2UpgradePanel::HideAnimation(std::function<void()>) {
    ShowMarkOnSideBar(true);
    SetActive(false);
}

/// Shows or hides the quest mark on the panel's tab, for when the upgrade button with the same mark cannot be seen.
void UnitInteractionV2UpgradePanel::ShowMarkOnSideBar(bool isShown) {
    // The building is tested first, because this window can also be open without one, and then no
    // quest is looked up.
    _questMarkerOnSideBar->GetObject().SetActive(isShown && Service.Unit() &&
                                                 QuestMarkerService::CheckOnEvent(Service.GetQuestMarkerParams()));
}

void UnitInteractionV2UpgradePanel::NotEnoughTechnoAnimation() {
    _costPanel->NotEnoughAnimation(StockManager::Workers);
}

void UnitInteractionV2UpgradePanel::CleanUp() {
    // The fold must stop before the panels it moves are cleaned up.
    _sequence.Kill();
    _timePanel->CleanUp();
    _costPanel->CleanUp();
    UpgradePanelBase::CleanUp();
}
