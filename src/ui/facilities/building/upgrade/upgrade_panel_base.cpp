/*
 * Decides which upgrade buttons are visible, what they say and which price their tap handlers
 * hold, and points highlights, arrows and tutorials at them. InitButtons stores the button state
 * that HighlightButton later reads, so it must run first. The donate and instant buttons pass an
 * availability check before a tap reaches their double-click handler. CleanUp drops the unit and
 * the search params, and resets handlers that still hold a click.
 */
#include "ui/facilities/building/upgrade/upgrade_panel_base.h"

#include <algorithm>

#include "economy/stock/stock_manager.h"
#include "foundation/lookups/texts.h"
#include "ui/framework/guidance/arrows.h"
#include "ui/framework/guidance/raycast_blocker.h"
#include "ui/framework/tips/pointer_handlers.h"
#include "ui/framework/ui_system.h"

namespace {
// Skips a null button, because not every panel has each of them. A button with a tap handler
// receives its price even when it is about to be hidden.
void ShowUpgradeButton(const Ref<Object>& button, bool isShown, std::string_view text, std::int64_t bucks = 0) {
    if (!button) return;
    if (auto* taps = button->Get<DoubleClickEventHandler>()) taps->SetPrice(bucks);
    button->SetActive(isShown);
    button->GetBelow<Label>(true)->SetText(text);
}
std::string InstantText(std::int64_t bucks) {
    using PointerHelper::LoadLocale;
    // A price of 0 gives a text without a number. A price of 25 gives the other text followed by
    // "25" and the bucks sprite.
    return bucks == 0 ? LoadLocale("flash:1508404470646")
                      : fmt::format("{} {} <sprite=bucks>", LoadLocale("flash:1503302761287"), bucks);
}
}  // namespace

void UpgradePanelBase::Describe(Fields<UpgradePanelBase>& f) {
    using P = UpgradePanelBase;
    f("startButton", &P::_startButton);
    f("startButtonForBucks", &P::_startButtonForBucks);
    f("donatButton", &P::_donatButton);
    f("instantButton", &P::_instantButton);
    f("boostButton", &P::_boostButton);
    f("questMarker", &P::_questMarkerOnUpgradeButton);
    f.Method("OnStartButtonAction", &P::OnStartButtonAction);
    f.Method("OnInstantlyButtonAction", &P::OnInstantlyButtonAction);
    f.Method("DonatCheckAvailabilityButtonAction", &P::DonatCheckAvailabilityButtonAction);
    f.Method("InstantlyCheckAvailabilityButtonAction", &P::InstantlyCheckAvailabilityButtonAction);
}

void UpgradePanelBase::SupplyExternalDependency(BuildingService::Host host, std::function<void()> onStart) {
    Service.SupplyExternalDependency(std::move(host));
    Service.OnStartCallback = std::move(onStart);
}

void UpgradePanelBase::InitButtons(const UnitInteractionV3UpgradeService::Params& params) {
    _currentButtonState = params.ButtonState;
    const auto isBucks = [](const MaterialFieldBase::Params& field) { return field.Sid == StockManager::Bucks; };
    const auto& cost = params.CostParams.CostParams;
    // True when the next level costs only bucks. A level that costs nothing must not ask whether to spend bucks.
    const bool isForBucks =
        _startButtonForBucks && cost && !cost->Items.empty() && std::ranges::all_of(cost->Items, isBucks);
    // isForBucks keeps the two start buttons from being shown together. In the Default state, a
    // level that costs only bucks shows the second button, and one that costs bucks and another
    // material shows this one.
    ShowUpgradeButton(_startButton, _currentButtonState == ButtonState::Default && !isForBucks,
                      params.DefaultButtonText);
    ShowUpgradeButton(_startButtonForBucks, _currentButtonState != ButtonState::Boost && isForBucks,
                      params.DefaultButtonText, params.Price);
    ShowUpgradeButton(_donatButton, _currentButtonState == ButtonState::Donate,
                      fmt::format("{} <sprite=bucks>", params.Price), params.Price);
    // Depends on its own flag and not on the button state, so it can accompany a start button.
    ShowUpgradeButton(_instantButton, params.IsNeedInstantlyButton, InstantText(params.InstantPrice),
                      params.InstantPrice);
    // The quest check runs only in the Default state, since && stops at the first false operand.
    // Unlike the buttons, the marker is used without a null test, so each panel must supply it.
    _questMarkerOnUpgradeButton->GetObject().SetActive(
        _currentButtonState == ButtonState::Default &&
        QuestMarkerService::CheckOnEvent(Service.GetQuestMarkerParams()));
}

void UpgradePanelBase::CleanUp() {
    Service.SetUnitBase(nullptr);
    // If these stayed set, the next Initialize would show the panel as though a "Find" button had
    // led to it again.
    _searchParams.reset();
    // Buttons that are absent or have no tap handler are passed over, and a handler is reset only
    // while it is marked as clicked.
    for (const Ref<Object>& button : {_startButtonForBucks, _donatButton, _instantButton})
        if (auto* taps = button ? button->Get<DoubleClickEventHandler>() : nullptr; taps && taps->isClicked)
            taps->CleanUp();
    HideAnimation();
}

// ---- buttons that cost bucks

void UpgradePanelBase::DonatCheckAvailabilityButtonAction() {
    // The tap is handed on only when the service agrees; after a refusal this method leaves the
    // handler alone. The donate button must carry such a handler.
    if (Service.DonatCheckAvailability()) _donatButton->Get<DoubleClickEventHandler>()->OnPointerClickEvent();
}

void UpgradePanelBase::InstantlyCheckAvailabilityButtonAction() {
    if (Service.InstantlyCheckAvailability()) _instantButton->Get<DoubleClickEventHandler>()->OnPointerClickEvent();
}

// ---- guidance

void UpgradePanelBase::HighlightButton() {
    // The start button is the target unless the state is Donate or Boost. The chosen button must
    // exist, because it is used without a null test.
    Object* button = _startButton.Get();
    if (_currentButtonState == ButtonState::Donate) button = _donatButton.Get();
    if (_currentButtonState == ButtonState::Boost) button = _boostButton.Get();
    // A hidden target gets neither a highlight nor an arrow.
    if (!button->IsActive()) return;
    HighlightBuildingButton(*button, false);
    // Tutorials also come through here and get the highlight, but the arrow appears only if the
    // search params ask for it.
    if (!_searchParams || !_searchParams->IsNeedSetHelpArrow) return;
    // Chooses a free side of the start button for the arrow: a button that costs bucks may be to its left, and workers
    // and time are to its right.
    const bool isLeftTaken = _instantButton && _instantButton->IsActive();
    UiArrowService::SetArrowOnTarget(isLeftTaken ? UiArrow::Turn::Top : UiArrow::Turn::Left,
                                     *RectTransform::Of(*button));
}

// Restricts input to the button that the tutorial step needs, then highlights a button according
// to the current state. A step that is not listed returns early, with the blocker and the
// highlight unchanged.
void UpgradePanelBase::SetTutorialState(const BuildingTutorialParams& params) {
    RaycastBlocker& blocker = UISystem::UiRaycastBlocker();
    const auto allowOnly = [&](const Ref<Object>& button) {
        blocker.UiBlockAllExcept(params.IsNeedRealClick, params.Callback, RaycastBlocker::BlockMode::UiMode, {button});
    };
    switch (params.TutorialProcess) {
        case BuildingTutorialProcess::UpgradeNotEnoughWorkers:
            // No button is excepted here. The derived panel plays its own animation, and the
            // highlight still follows after the switch.
            blocker.BlockAll();
            NotEnoughTechnoAnimation();
            break;
        case BuildingTutorialProcess::UpgradeBoost:
            allowOnly(_boostButton);
            break;
        case BuildingTutorialProcess::Upgrade:
            allowOnly(_startButton);
            break;
        default:
            return;
    }
    HighlightButton();
}
