/*
 * Shows one quest mission with its progress, search button and skip button. Initialize keeps the
 * params, and ShowButtons derives the buttons, progress text and done mark from them, so a skip
 * only marks the stored copy as done and redraws. Skipping takes two steps: SkipCheckAvailability
 * stores the result of CheckFunc and passes the click on if allowed, and SkipButtonAction runs the
 * skip and reads the stored result.
 */
#include "ui/progression/quests/cards/mission_card.h"

#include "foundation/debug/debug_options.h"
#include "foundation/extensions/sequence_helper.h"
#include "progression/quests/quest_windows.h"
#include "ui/framework/guidance/pointer_element.h"
#include "ui/framework/tips/pointer_handlers.h"
#include "ui/framework/tips/tip_handler.h"
#include "ui/framework/ui_system.h"

void MissionCard::Initialize(const Params& params) {
    _params = params;
    _description->SetText(params.DescriptionText);
    _skipText->SetText(params.SkipButtonText);
    _skipButton->SetPrice(params.Amount);
    ImagePointerHelper::TipInitialize(*_icon, params.Sid, params.IconSprite.Get());
    ShowButtons();
    if (params.IsNeedPointOnSearchButton) PointOnSearchButton();
}

void MissionCard::ShowButtons() {
    // The debug option is needed in each case; either mission flag is then enough.
    const bool maySkip =
        DebugOptions::Current().EnableSkipQuests && (_params.IsCanBeSkipped || _params.IsSubstractionMission);
    _skipButton->GetObject().SetActive(!_params.IsDone && maySkip);
    _searchButton->GetObject().SetActive(!_params.IsDone && _params.HasSearchButton);
    _progress->SetText(_params.IsDone ? "" : _params.ProgressText);
    _doneMark->SetActive(_params.IsDone);
}

void MissionCard::PointOnSearchButton() {
    const auto point = [this] {
        // Holds a Ref and tests it, since the pointer element keeps the callback and may call it
        // after the card is gone.
        const auto pulse = [self = Ref<MissionCard>(this)] {
            if (self) SequenceHelper::HighlightCallback(self->_pulse, self->_searchButton);
        };
        UISystem::PointerElement()->Initialize({.Direction = PointerElement::WayDirection::Left,
                                                .Preset = PointerElement::AnchorPreset::MdR,
                                                .AnchoredPosition = {15, 0},
                                                .LoopCallback = pulse,
                                                .Parent = _searchButton,
                                                .IsShowImmediately = true,
                                                .IsMoveX = true});
    };
    _pulse.Kill();
    // Brings the button to scale 1 first and calls point only after those 0.4 seconds, so the
    // pointer meets it at its normal size.
    _pulse.Append(ScaleTo(_searchButton, 1, 0.4f)).Call(point).EndWith(*this);
}

void MissionCard::CleanUp() {
    _pulse.Kill();
    _skipButton->CleanUp();
    Get<CanvasGroup>()->SetAlpha(0);
    // Empty params drop the stored callbacks. They also leave the search button active, as
    // HasSearchButton defaults to true, so it is the alpha of 0 that hides the card.
    Initialize({});
}

void MissionCard::SkipCheckAvailability() {
    _check = _params.CheckFunc();
    if (_check.Satisfied) _skipButton->OnPointerClickEvent();
}

void MissionCard::SkipButtonAction() {
    _params.SkipAction();
    // Marked comes from the last check, so that has to run before the skip; when it is false the
    // card stays as it was.
    if (!_check.Marked) return;
    QuestWindows::RefreshQuestButton();
    _params.IsDone = true;
    ShowButtons();
}

void MissionCard::SearchButtonAction() {
    GetObject().GetAbove<IWindow>()->CleanUp();
}

void MissionCard::Describe(Fields<MissionCard>& f) {
    using M = MissionCard;
    f("icon", &M::_icon);
    f("description", &M::_description);
    f("progress", &M::_progress);
    f("skipText", &M::_skipText);
    f("searchButton", &M::_searchButton);
    f("skipButton", &M::_skipButton);
    f("doneMark", &M::_doneMark);
    f.Method("SkipCheckAvailability", &M::SkipCheckAvailability);
    f.Method("SkipButtonAction", &M::SkipButtonAction);
    f.Method("SearchButtonAction", &M::SearchButtonAction);
}
