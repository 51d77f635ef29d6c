/*
 * Fills the panel for one chosen recipe and decides which of three buttons it offers: start, boost
 * or upgrade. Initialize rebuilds it from a card and keeps a pointer to that card until CleanUp,
 * so that the start button can call back into it. Once the craft has begun, Reinitialize switches
 * the same panel to its running look without rebuilding it. The stored button state also tells the
 * guidance methods which button to point at.
 */
#include "economy/stock/stock_manager.h"
#include "foundation/lookups/texts.h"
#include "legacy/unit_interaction_v2/craft_side_bar.h"
#include "legacy/unit_interaction_v2/folding_cost.h"
#include "ui/framework/guidance/raycast_blocker.h"
#include "ui/framework/ui_system.h"

void UnitInteractionV2CraftPanel::Describe(Fields<UnitInteractionV2CraftPanel>& f) {
    using P = UnitInteractionV2CraftPanel;
    f("title", &P::_title);
    f("income", &P::_income);
    f("costPanel", &P::_costPanel);
    f("timePanel", &P::_timePanel);
    f("questMarker", &P::_questMarker);
    f("startButton", &P::_startButton);
    f("boostButton", &P::_boostButton);
    f("upgradeButton", &P::_upgradeButton);
    f.Method("OnStartButtonAction", &P::OnStartButtonAction);
}

// CleanUp has to come first, because it clears the card pointer and kills a fold that may still be
// moving the cost column. A recipe counts as running when its time parameters carry tick text.
void UnitInteractionV2CraftPanel::Initialize(const CraftSideBarItem& card) {
    CleanUp();
    _card = &card;
    const RecipeInfoParams& recipe = card.RecipeParams();
    const bool isRunning = recipe.TimeParams.TickTimeTextParams.has_value();
    _title->SetText(recipe.Title);
    _income->InitialInitialize({PointerHelper::LoadLocale("flash:1493974923932")});
    _income->Initialize(recipe.IncomeParams);
    _costPanel->InitialInitialize({PointerHelper::LoadLocale("flash:1493975021476")});
    _costPanel->Initialize(recipe.CostParams);
    // Undoes what an earlier fold left behind, zero alpha and a negative bottom margin, so that
    // the next recipe's cost can be seen again.
    ShowCost(_costPanel->GetObject(), !isRunning);
    _timePanel->Initialize(recipe.TimeParams);
    // Running wins over locked: a locked card whose recipe is in work still gets the boost button.
    SetButtonState(isRunning ? ButtonState::Boost : card.IsLocked() ? ButtonState::Upgrade : ButtonState::Default);
    _questMarker->GetObject().SetActive(!isRunning &&
                                        QuestMarkerService::CheckOnEvent(card.CardParams().QuestMarkerParams));
    GetObject().SetActive(true);
}

void UnitInteractionV2CraftPanel::Reinitialize(const RecipeInfoParams& recipe) {
    _timePanel->Initialize(recipe.TimeParams);
    SetButtonState(ButtonState::Boost);
    _questMarker->GetObject().SetActive(false);
    _sequence.Kill();
    // The fade lasts from 0 to 0.5 s and the fold from 0.3 to 0.9 s, so they overlap for 0.2 s.
    _sequence = FoldCost(_costPanel->GetObject(), {.FadeTime = 0.5f, .FoldTime = 0.6f, .FoldDelay = 0.3f});
}

void UnitInteractionV2CraftPanel::SetButtonState(ButtonState state) {
    _currentButtonState = state;
    _startButton->SetActive(state == ButtonState::Default);
    _boostButton->SetActive(state == ButtonState::Boost);
    _upgradeButton->SetActive(state == ButtonState::Upgrade);
}

void UnitInteractionV2CraftPanel::OnStartButtonAction() {
    if (_card) _card->StartCraft();
}

void UnitInteractionV2CraftPanel::CleanUp() {
    _card = nullptr;
    _sequence.Kill();
    _timePanel->CleanUp();
    _income->CleanUp();
    _costPanel->CleanUp();
    GetObject().SetActive(false);
}

// ---- guidance

void UnitInteractionV2CraftPanel::HighlightButton(bool isNeedSetHelpArrow) const {
    const Ref<Object>& button = _currentButtonState == ButtonState::Upgrade   ? _upgradeButton
                                : _currentButtonState == ButtonState::Default ? _startButton
                                                                              : _boostButton;
    if (button->IsActive()) HighlightBuildingButton(*button, isNeedSetHelpArrow);
}

void UnitInteractionV2CraftPanel::SetTutorialState(const BuildingTutorialParams& params) {
    using enum BuildingTutorialProcess;
    if (params.TutorialProcess == CraftNotEnoughWorkers)
        _costPanel->NotEnoughAnimation(StockManager::Workers);
    else if (params.TutorialProcess == Craft || params.TutorialProcess == CraftBoost)
        UISystem::UiRaycastBlocker().UiBlockAllExcept(params.IsNeedRealClick, params.Callback,
                                                      RaycastBlocker::BlockMode::UiMode,
                                                      {params.TutorialProcess == Craft ? _startButton : _boostButton});
    else
        return;
    // Reached for the three craft steps alone. The button follows the panel's current state, not
    // the step, and no help arrow is asked for.
    HighlightButton();
}
