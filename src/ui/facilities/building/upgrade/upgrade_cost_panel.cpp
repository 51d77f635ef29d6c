/*
 * Fills the cost column from one `Params` and recolours the number of needed workers as the stock
 * changes. Whether `_costList` is active is the shared state: a collapsed column reports no height
 * and does not count its workers as missing. `Initialize` sets that state and begins the
 * subscription, `CollapseCost` ends in the collapsed state after a fade, and `CleanUp` stops the
 * subscription and the animations.
 */
#include "ui/facilities/building/upgrade/upgrade_cost_panel.h"

#include <algorithm>

#include "economy/stock/stock_manager.h"
#include "engine/motion/motion.h"
#include "foundation/lookups/pictures.h"
#include "foundation/lookups/texts.h"
#include "foundation/text/string_color_extension.h"
#include "ui/framework/effects/tween_helper.h"

void UnitInteractionV3UpgradeCostPanel::Describe(Fields<UnitInteractionV3UpgradeCostPanel>& f) {
    using P = UnitInteractionV3UpgradeCostPanel;
    f("costList", &P::_costList);
    f("costCanvasGroup", &P::_costCanvasGroup);
    f("costPanel", &P::_costPanel);
    f("infrastructure", &P::_infrastructureRequirementsPanel);
    f("cityHallLevel", &P::_cityHallLevel);
    f("cityHallCheckMark", &P::_cityHallCheckMark);
    f("technoTimeRequire", &P::_technoTimeRequire);
    f("besideButton", &P::_besideButton);
    f("technoIcon", &P::_technoIcon);
    f("technoCount", &P::_technoCount);
    f("onlyWorkers", &P::_onlyWorkers);
    f("time", &P::_time);
    f("normalWidth", &P::_normalWidth);
    f("wideWidth", &P::_wideWidth);
    f("collapseCostTime", &P::_collapseCostTime);
}

void UnitInteractionV3UpgradeCostPanel::Initialize(const Params& params) {
    // Has to precede `UpdateTechnoResources`, which reads this state to choose the colour.
    _costList->GetObject().SetActive(!params.IsCollapsed);
    // An earlier `CollapseCost` may have left the column transparent.
    _costCanvasGroup->SetAlpha(1);
    _costPanel->InitialInitialize({PointerHelper::LoadLocale("flash:1493975021476")});
    _costPanel->Initialize(params.CostParams);
    // Has to come before `_onlyWorkers` is decided, which looks at whether the town hall's row is
    // shown.
    ShowNeededBuildings(params);
    _time->SetText(params.ProcessTime);
    // Moves workers and time to the middle while the upgrade runs, since there is no start button beside them.
    _technoTimeRequire->SetAnchoredPosition(
        {params.IsCollapsed ? 0 : _besideButton, _technoTimeRequire->AnchoredPosition().y});
    // `all_of` is also true for an empty list, so a cost without items shows `_onlyWorkers` too,
    // provided that no building is needed.
    const auto isWorkers = [](const MaterialFieldBase::Params& item) { return item.Sid == StockManager::Workers; };
    _onlyWorkers->SetActive(params.CostParams && std::ranges::all_of(params.CostParams->Items, isWorkers) &&
                            !params.InfraParams && !_cityHallLevel->GetObject().Parent()->IsActiveSelf());

    // Starts from 0, so that a cost without workers does not keep the number of the building shown
    // before. Items of 20 of some material and 3 workers give 3.
    _requiredTechno = 0;
    if (params.CostParams)
        for (const MaterialFieldBase::Params& item : params.CostParams->Items)
            if (item.Sid == StockManager::Workers) _requiredTechno = item.Count;
    _technoIcon->SetSprite(IconHelper::LoadIcon(StockManager::Workers));
    UpdateTechnoResources();
    // The value passed in is ignored, since the update reads the stock itself. The call just
    // before gives the text its first colour without waiting for a change.
    _subscription.Begin(*this, [this](int) { UpdateTechnoResources(); });
}

void UnitInteractionV3UpgradeCostPanel::ShowNeededBuildings(const Params& params) {
    _infrastructureRequirementsPanel->Initialize(params.InfraParams);
    CityHallInitialize(params.CityHallParams);
}

void UnitInteractionV3UpgradeCostPanel::UpdateTechnoResources() {
    using namespace StringColorExtension;
    // The workers of a running upgrade are at work already, so they are not missing.
    const bool isEnough = !_costList->GetObject().IsActiveSelf() ||
                          StockManager::Check().IsEnough(StockManager::Workers, _requiredTechno);
    // With 3 workers required, the 3 is red while the stock does not suffice and green once it
    // does; in a collapsed column it is green either way.
    _technoCount->SetText((isEnough ? ToGreenPrice : ToRedPrice)(std::to_string(_requiredTechno)));
}

void UnitInteractionV3UpgradeCostPanel::CityHallInitialize(const std::optional<Params::CityHall>& params) {
    // No params and level 0 both hide the whole row through its parent. The early return leaves
    // the old text in place, which is rewritten before the row shows again.
    const bool isShown = params && params->CityHallLevel > 0;
    _cityHallLevel->GetObject().Parent()->SetActive(isShown);
    if (!isShown) return;
    _cityHallLevel->SetText(params->CityHallIsOk ? params->CityHallText
                                                 : StringColorExtension::ToRed(params->CityHallText));
    _cityHallCheckMark->SetActive(params->CityHallIsOk);
}

void UnitInteractionV3UpgradeCostPanel::SetWideState(bool isWide) {
    _costList->SetWidth(isWide ? _wideWidth : _normalWidth);
}

void UnitInteractionV3UpgradeCostPanel::ShowAnimation() {
    // Stops an earlier fade, since two of them would write the same alpha.
    _sequenceCost.Kill();
    _costCanvasGroup->SetAlpha(0);
    _sequenceCost = Motion::Play(FadeTo(_costCanvasGroup, 1, 1).Ease(Ease::OutQuart));
}

float UnitInteractionV3UpgradeCostPanel::GetTotalContentHeight() const {
    // A hidden column must not stretch the layout, so it asks for no height.
    if (!_costList->GetObject().IsActiveSelf()) return 0;
    // Measured at the present width, so `SetWideState` has to come first: texts may wrap
    // differently in the other width.
    return _costList->Get<VerticalGroup>()->PreferredSize(_costList->Size().x).y;
}

void UnitInteractionV3UpgradeCostPanel::NotEnoughTechnoAnimation() {
    // Completed and not just killed, so that repeated calls start from the icon's resting state
    // instead of one caught halfway.
    _notEnough.Complete();
    _notEnough = TweenHelper::IconUnavailableSequence(_technoIcon->GetObject().Parent(), *_technoIcon);
}

void UnitInteractionV3UpgradeCostPanel::CollapseCost() {
    _sequenceCost.Kill();
    _sequenceCost = Motion::Play(FadeTo(_costCanvasGroup, 0, _collapseCostTime));
    // The column stays active until the fade is over, so until then `GetTotalContentHeight` still
    // returns its full height. `EndWith` ties the callback to this panel, which it captures.
    _sequenceCost.OnComplete([this] { _costList->GetObject().SetActive(false); }).EndWith(*this);
}

void UnitInteractionV3UpgradeCostPanel::CleanUp() {
    // The fade may stop anywhere, because `Initialize` restores the alpha. The icon's animation is
    // completed, because nothing here resets the icon.
    _sequenceCost.Kill();
    _notEnough.Complete();
    _subscription.End();
    _costPanel->CleanUp();
}
