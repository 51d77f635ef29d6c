/*
 * Presents what the town hall unlocks: a notice that can search for a zone or open a list of
 * buildings, and a lock whose button runs a stored search. The notice keeps the units and the zone
 * id, because its button handlers need them after Initialize has returned. The list takes cards
 * from a pool, slides in, and slides out through an animation that ends in CleanUp, which returns
 * the cards. Both motions share one sequence handle.
 */
#include "ui/facilities/building/widgets/city_hall_unlocks.h"

#include <algorithm>
#include <utility>

#include "engine/ui/controls/scroll_view.h"
#include "engine/ui/label.h"
#include "gamedata/pairs.h"
#include "progression/search_system.h"
#include "ui/framework/fields/slots.h"
#include "ui/framework/tips/tip_handler.h"
#include "ui/framework/windows/window.h"

namespace {
constexpr float ListBlurSeconds = 0.3f, ListHideSeconds = 0.5f, WidestTray = 1740;
}

void UnlockedUnit::Describe(Fields<UnlockedUnit>& f) {
    f("image", &UnlockedUnit::_image);
    f("title", &UnlockedUnit::_title);
}

void UnlockedUnit::Initialize(const UnlockedUnitParams& params) {
    ImagePointerHelper::TipInitialize(*_image, params.Sid, params.Sprite.Get());
    _title->SetText(params.Title);
}

// ---- the list

void UnlockNewUnitsPanel::Describe(Fields<UnlockNewUnitsPanel>& f) {
    using P = UnlockNewUnitsPanel;
    f("blur", &P::_backgroundUiBlur);
    f("arrowButton", &P::_arrowButton);
    f("list", &P::_scrollUnitsRectTransform);
    f("scroll", &P::_scrollRect);
    f("units", &P::_newUnits);
    f("showPosition", &P::_showPosition);
    f("hidePosition", &P::_hidePosition);
    f("animTime", &P::_animTime);
    f.Method("HideAnimation", &P::HideAnimation);
}

void UnlockNewUnitsPanel::Initialize(const Params& params) {
    // Returns the cards of an earlier list and stops its motion, so repeated calls do not pile up
    // cards. It also means that an empty list closes one that was open.
    CleanUp();
    if (params.UnlockedUnits.empty()) return;
    for (const UnlockedUnitParams& unit : params.UnlockedUnits) _newUnits.Take(unit.Sid).Initialize(unit);
    ShowAnimation();

    // The list of unlocked buildings is as wide as its cards; it scrolls only when they do not all fit.
    const float cards = _newUnits.Parent().Get<HorizontalGroup>()->PreferredSize(0).x;
    // The rim is the part of the tray's width outside the viewport. With a tray of 1000 and a
    // viewport of 960 the rim is 40: cards of 600 give a width of 640, while cards of 2000 would
    // need 2040 and are held to 1740.
    const float rim = _scrollUnitsRectTransform->Size().x - _scrollRect->Viewport().Size().x;
    _scrollUnitsRectTransform->SetWidth(std::min(cards + rim, WidestTray));
    _scrollRect->Content()->SetAnchoredPosition({0, 0});
}

void UnlockNewUnitsPanel::ShowAnimation() {
    // Without this reset, HideAnimation would return at once for a list that has been hidden
    // before.
    _isHidding = false;
    _backgroundUiBlur->SetAlpha(0);
    _scrollUnitsRectTransform->SetAnchoredPosition({0, _hidePosition});
    GetObject().SetActive(true);
    // The slide lasts _animTime and the blur 0.3 seconds, so at the default of 1 second the blur
    // is done first. The arrow button appears only when the whole sequence is complete.
    _sequence =
        Sequence()
            .Append(MoveAnchoredTo(_scrollUnitsRectTransform, OnlyY(_showPosition), _animTime).Ease(Ease::InOutCubic))
            .Join(FadeTo(_backgroundUiBlur, 1, ListBlurSeconds).Ease(Ease::OutCubic))
            .OnComplete([this] { _arrowButton->SetActive(true); })
            .EndWith(*this);
}

void UnlockNewUnitsPanel::HideAnimation() {
    // The exchange sets the flag and yields its old value, so a second call during the slide does
    // not restart it.
    if (std::exchange(_isHidding, true)) return;
    _arrowButton->SetActive(false);
    // Stops a slide-in that is still running, which would otherwise move the list against this one
    // and bring the arrow button back.
    _sequence.Kill();
    // The cards go back to the pool only on completion, so they stay in the list while it slides
    // out.
    _sequence =
        Sequence()
            .Append(
                MoveAnchoredTo(_scrollUnitsRectTransform, OnlyY(_hidePosition), ListHideSeconds).Ease(Ease::InOutCubic))
            .Join(FadeTo(_backgroundUiBlur, 0, ListBlurSeconds).Ease(Ease::OutCubic))
            .OnComplete([this] { CleanUp(); })
            .EndWith(*this);
}

void UnlockNewUnitsPanel::CleanUp() {
    _sequence.Kill();
    _newUnits.ReturnAll();
    _arrowButton->SetActive(false);
    GetObject().SetActive(false);
}

// ---- the notice

void UnlockedInfrastructurePanel::Describe(Fields<UnlockedInfrastructurePanel>& f) {
    using P = UnlockedInfrastructurePanel;
    f("description", &P::_description);
    f("image", &P::_image);
    f("infoButton", &P::_unlockUnitsDescriptionPanel);
    f("searchButton", &P::_searchButton);
    f("overlay", &P::_overlay);
    f.Method("OnFindButtonClick", &P::OnFindButtonClick);
    f.Method("OnInfoButtonClick", &P::OnInfoButtonClick);
}

void UnlockedInfrastructurePanel::Initialize(const std::optional<Params>& params) {
    if (!ShowIfAny(*this, params)) return;
    _newUnits = params->UnlockUnits;
    _zoneSid = params->TerritorySid;
    _description->SetText(params->Description);
    // NoZone is -1, which the tip receives as 0; a real zone passes its own id.
    ImagePointerHelper::TipInitialize(*_image, _zoneSid == NoZone ? 0 : _zoneSid, params->Image.Get());
    // The two buttons are independent: units bring the info button, a zone brings the search
    // button, and a notice with both shows both.
    _unlockUnitsDescriptionPanel->SetActive(!_newUnits.empty());
    _searchButton->SetActive(_zoneSid != NoZone);
}

void UnlockedInfrastructurePanel::OnFindButtonClick() {
    SearchSystem::SearchByInfrastructureRequirement({.Sid = _zoneSid, .Level = 1, .Count = 1});
    // The window is closed after the search has been started. A notice with no window above it
    // only searches.
    if (auto* window = GetObject().GetAbove<IWindow>()) window->CleanUp();
}

// ---- a lock

void LockedReasonPanel::Describe(Fields<LockedReasonPanel>& f) {
    f.Method("OnSearchButtonAction", &LockedReasonPanel::OnSearchButtonAction);
}

void LockedReasonPanel::Initialize(const std::optional<Params>& params) {
    if (ShowIfAny(*this, params)) _onSearchButtonAction = params->OnSearch;
}

void LockedReasonPanel::OnSearchButtonAction() {
    // Calls a copy, so that the function survives if the search initializes this panel anew and
    // replaces the stored one. An empty function is skipped.
    if (const auto search = _onSearchButtonAction) search();
}
