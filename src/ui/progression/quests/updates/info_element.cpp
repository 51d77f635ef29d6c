/*
 * Shows one of several kinds of information on an update's card, chosen by a single state that
 * sets the words, the height and the visible parts. The counter state also starts a routine that
 * rewrites the label every second until it is stopped or the label is gone.
 */
#include "ui/progression/quests/updates/info_element.h"

#include "foundation/scene/scene_navigator.h"

namespace {
std::string WordsOf(const UpdateInfoElementData& data) {
    using enum InfoElementState;
    if (data.InfoElementState == DifficultLevel) return data.ProgressText;
    if (data.InfoElementState == LockState) return data.LockText;
    if (data.InfoElementState == RemaingTime) return data.RemainingTimeText + " " + data.RemainingTimeProgressText;
    // Serves the two remaining states; for `TimeCounter` the routine soon replaces this text.
    return data.RemainingTimeText;
}
}  // namespace

void InfoElement::Initialize(const UpdateInfoElementData& data) {
    using enum InfoElementState;
    const InfoElementState state = data.InfoElementState;
    Get<RectTransform>()->SetHeight(state == LockState ? 96 : 70);
    _text->SetText(WordsOf(data));
    _lock->SetActive(state == LockState);
    _starRow->SetActive(state == DifficultLevel);
    _imageBackdropGradient->SetEnabled(state != TimeCounter);
    for (std::size_t i = 0; i < _stars.size(); ++i) {
        // With an amount of 2 and three stars, the first two are lit. A larger amount simply
        // lights them all.
        const bool isLit = int(i) < data.StarsAmount;
        _stars[i]->SetSprite(isLit ? "star" : "star_empty");
        _stars[i]->SetColor(isLit ? Color(1, 1, 1) : _starColors.at(std::size_t(data.ColorType)));
    }
    // `Initialize` can run again on the same element, and two counters would then write to one
    // label.
    CleanUp();
    if (state == TimeCounter) _counter = SceneNavigator::StartCoroutine(Count(_text, data.GetRemaingTimeText));
}

Routine InfoElement::Count(Ref<Label> label, std::function<std::string()> text) {
    while (label) {
        label->SetText(text());
        co_await Seconds(1);
    }
}

void InfoElement::SetColorCorrection(Color backdrop, const TextLook& text) {
    _imageBackdropGradient->SetColor(backdrop);
    text.ApplyTo(*_text);
}

void InfoElement::Describe(Fields<InfoElement>& f) {
    f("text", &InfoElement::_text);
    f("backdrop", &InfoElement::_imageBackdropGradient);
    f("starRow", &InfoElement::_starRow);
    f("lock", &InfoElement::_lock);
    f("stars", &InfoElement::_stars);
    f("starColors", &InfoElement::_starColors);
}
