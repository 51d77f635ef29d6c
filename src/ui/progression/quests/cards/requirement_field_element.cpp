/*
 * Fills one line of text with a button, fades it in on request, and passes the button's press to a
 * callback that may be empty.
 */
#include "ui/progression/quests/cards/requirement_field_element.h"

void RequirementFieldElement::Initialize(const std::string& messageText, std::function<void()> findAction) {
    _messageText->SetText(messageText);
    _findAction = std::move(findAction);
}

void RequirementFieldElement::SetVisibility(bool isVisible) {
    // Stops a fade that is still running, so that it cannot go on changing the alpha set below.
    _fade.Kill();
    Get<CanvasGroup>()->SetAlpha(0);
    GetObject().SetActive(isVisible);
    if (isVisible) _fade.Append(FadeTo(Get<CanvasGroup>(), 1, 1));
}

void RequirementFieldElement::FindButtonAction() {
    if (_findAction) _findAction();
}

void RequirementFieldElement::Describe(Fields<RequirementFieldElement>& f) {
    f("message", &RequirementFieldElement::_messageText);
    f.Method("FindButtonAction", &RequirementFieldElement::FindButtonAction);
}
