/*
 * Opens and closes a list of quests inside an update card. `UpdateViewPanel::Toggle` keeps the
 * open state and passes it both to the button's animation and to the quest list.
 */
#include "ui/progression/quests/updates/update_view_elements.h"

#include <utility>

#include "ui/progression/quests/cards/quest_viewer_panel.h"
#include "ui/progression/quests/updates/info_element.h"

void TransitionElement::SetState(bool isOpen) {
    _sequence.Kill();
    _sequence.Append(ScaleTo(_icon, 0, 0.1f))
        .Call([this, isOpen] { _icon->SetSprite(isOpen ? _openedSprite : _closedSprite); })
        .Append(ScaleTo(_icon, 1, 0.15f))
        .Insert(0, SizeTo(this, {140, 140}, 0.3f))
        .Insert(0, SizeTo(_secondaryImage, {140, 140}, 0.3f))
        .Insert(0, FadeTo(_secondaryImage, isOpen ? 1 : 0, 0.3f))
        .EndWith(*this);
}

void TransitionElement::Describe(Fields<TransitionElement>& f) {
    f("icon", &TransitionElement::_icon);
    f("secondaryImage", &TransitionElement::_secondaryImage);
    f("closedSprite", &TransitionElement::_closedSprite);
    f("openedSprite", &TransitionElement::_openedSprite);
}

void UpdateViewPanel::Toggle() {
    _isOpen = !_isOpen;
    _transition->SetState(_isOpen);
    _quests->SetVisibility(_isOpen);
    // The list is set up on the first toggle only. `_isOpen` starts as false, so that toggle is an
    // opening one, and the setup comes before both `Initialize` and any `CleanUp`.
    if (!std::exchange(_isSetUp, true)) _quests->InitialInitialize();
    _isOpen ? _quests->Initialize() : _quests->CleanUp();
}

void UpdateViewPanel::Describe(Fields<UpdateViewPanel>& f) {
    f("transition", &UpdateViewPanel::_transition);
    f("quests", &UpdateViewPanel::_quests);
    f.Method("Toggle", &UpdateViewPanel::Toggle);
}

void IsViewedHandler::Describe(Fields<IsViewedHandler>& f) {
    f("info", &IsViewedHandler::Info);
}
