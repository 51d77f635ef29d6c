#include "ui/facilities/building/upgrade/upgrade_panel.h"

#include <algorithm>

#include "economy/stock/stock_manager.h"
#include "ui/facilities/building/upgrade/upgrade_cost_panel.h"
#include "ui/facilities/building/upgrade/upgrade_info_panel.h"
#include "ui/framework/guidance/finger_pointer.h"
#include "ui/framework/guidance/raycast_blocker.h"
#include "ui/framework/tips/pointer_handlers.h"
#include "ui/framework/ui_system.h"

namespace {
void ShowUpgradeButton(Object& button, bool isShown, std::string_view text) {
    button.SetActive(isShown);
    button.GetBelow<Label>(true)->SetText(text);
}
}  // namespace

void UnitInteractionV3UpgradePanel::Describe(Fields<UnitInteractionV3UpgradePanel>& f) {
    using P = UnitInteractionV3UpgradePanel;
    f("infoPanel", &P::_infoPanel);
    f("costPanel", &P::_costPanel);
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

void UnitInteractionV3UpgradePanel::SupplyExternalDependency(BuildingService::Host host,
                                                             std::function<void()> onStart) {
    Service.SupplyExternalDependency(std::move(host));
    Service.OnStartCallback = std::move(onStart);
}

void UnitInteractionV3UpgradePanel::Initialize() {
    const UnitInteractionV3UpgradeService::Params params = Service.GetParams();
    const bool isWide = params.CostParams.InfraParams && !params.CostParams.IsCollapsed;
    _infoPanel->SetWideState(isWide);
    _costPanel->SetWideState(isWide);
    _infoPanel->Initialize(params.InfoParams);
    _costPanel->Initialize(params.CostParams);
    InitButtons(params);
    if (_searchParams) ShowAnimation();
}

void UnitInteractionV3UpgradePanel::InitButtons(const UnitInteractionV3UpgradeService::Params& params) {
    _currentButtonState = params.ButtonState;
    const auto isBucks = [](const MaterialFieldBase::Params& field) { return field.Sid == StockManager::Bucks; };
    const auto& cost = params.CostParams.CostParams;
    const bool isAllBucks = !cost || std::ranges::all_of(cost->Items, isBucks);
    const bool canStart = _currentButtonState != ButtonState::Boost;
    ShowUpgradeButton(*_startButton, canStart && !isAllBucks, params.DefaultButtonText);
    ShowUpgradeButton(*_startButtonForBucks, canStart && isAllBucks, params.DefaultButtonText);
    ShowUpgradeButton(*_donatButton, _currentButtonState == ButtonState::Donate,
                      params.DonateButtonText + " <sprite=bucks>");
    ShowUpgradeButton(*_instantButton, params.IsNeedInstantlyButton, params.InstantlyButtonText);
    _questMarkerOnUpgradeButton->GetObject().SetActive(
        _currentButtonState == ButtonState::Default &&
        QuestMarkerService::CheckOnEvent(Service.GetQuestMarkerParams()));
}

void UnitInteractionV3UpgradePanel::ShowAnimation(std::function<void()>) {
    if (GetObject().IsActiveSelf()) return;
    SetActive(true);
    _infoPanel->ShowAnimation();
    _costPanel->ShowAnimation();
    _costPanel->SetHeight(_infoPanel->FitHeight(_costPanel->GetTotalContentHeight()));
    if (_searchParams) HighlightButton();
}

void UnitInteractionV3UpgradePanel::HideAnimation(std::function<void()>) {
    SetActive(false);
}

void UnitInteractionV3UpgradePanel::CleanUp() {
    Service.SetUnitBase(nullptr);
    _searchParams.reset();
    _infoPanel->CleanUp();
    _costPanel->CleanUp();
    for (const Ref<Object>& button : {_startButtonForBucks, _donatButton, _instantButton})
        if (auto* taps = button->Get<DoubleClickEventHandler>(); taps->isClicked) taps->CleanUp();
    HideAnimation();
}

// ---- buttons that cost bucks

void UnitInteractionV3UpgradePanel::DonatCheckAvailabilityButtonAction() {
    if (Service.DonatCheckAvailability()) _donatButton->Get<DoubleClickEventHandler>()->OnPointerClickEvent();
}

void UnitInteractionV3UpgradePanel::InstantlyCheckAvailabilityButtonAction() {
    if (Service.InstantlyCheckAvailability()) _instantButton->Get<DoubleClickEventHandler>()->OnPointerClickEvent();
}

// ---- guidance

void UnitInteractionV3UpgradePanel::HighlightButton() {
    Object* button = _startButton.Get();
    if (_currentButtonState == ButtonState::Donate) button = _donatButton.Get();
    if (_currentButtonState == ButtonState::Boost) button = _boostButton.Get();
    if (button->IsActive()) HighlightBuildingButton(*button, _searchParams && _searchParams->IsNeedSetHelpArrow);
}

void UnitInteractionV3UpgradePanel::SetTutorialState(const BuildingTutorialParams& params) {
    RaycastBlocker& blocker = UISystem::UiRaycastBlocker();
    const auto allowOnly = [&](const Ref<Object>& button) {
        blocker.UiBlockAllExcept(params.IsNeedRealClick, params.Callback, RaycastBlocker::BlockMode::UiMode, {button});
    };
    switch (params.TutorialProcess) {
        case BuildingTutorialProcess::UpgradeNotEnoughWorkers:
            blocker.BlockAll();
            _costPanel->NotEnoughTechnoAnimation();
            break;
        case BuildingTutorialProcess::UpgradeBoost:
            allowOnly(_boostButton);
            break;
        case BuildingTutorialProcess::Upgrade:
            allowOnly(_startButton);
            _finger.Stop();
            _finger = Start(ShowFinger(params.TapFingerDelay));
            break;
        default:
            return;
    }
    HighlightButton();
}

/// Ends with the panel's hiding.
Routine UnitInteractionV3UpgradePanel::ShowFinger(int delay) {
    co_await Seconds(delay);
    FingerPointer::PlayAnimation(FingerPointer::FingerType::Tap, *RectTransform::Of(*_startButton),
                                 FingerPointer::FingerTurn::Top, true);
}
