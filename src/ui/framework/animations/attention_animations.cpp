/*
 * Runs the looping and one-off tweens that make badges, icons and gifts stand out. The components
 * hold their sequences as members, so that a new call can kill, pause or resume what an earlier
 * one began. Tweens that are cut short leave their object part of the way, which is why several
 * methods put scale, position or rotation back before they start again or when they stop. The
 * badge is driven through `NotificationCounterHelper`, which sets visibility and text before the
 * pulse.
 */
#include "ui/framework/animations/attention_animations.h"

#include <cmath>

#include "engine/motion/motion.h"
#include "engine/ui/label.h"
#include "foundation/debug/debug_options.h"
#include "ui/framework/effects/tween_helper.h"

// ---- the badge

void NotificationCounter::Play() {
    _seq.Kill();
    // Turns the number of swings over the whole pulse into a whole vibrato value: with the
    // defaults, 2 * 3 / 0.8 = 7.5 becomes 7.
    const Punch punch{.Vibrato = std::trunc(2 * float(_ocelations) / _duration)};
    for (Object* part : {_imageTop.Get(), _text.Get()}) {
        // A pulse that was killed midway leaves the part enlarged. Without the reset, the new
        // punch would start from that size and the badge could end up too big.
        part->SetScale(1);
        _seq.Insert(0, PunchScale(part, Vec2(_mainAnimationScale), _duration, punch).Ease(Ease::OutCubic));
    }
}

// Puts the size back so that the badge does not reappear in the middle of a pulse. The parts are
// checked here because they may already be gone.
void NotificationCounter::OnDisable() {
    _seq.Kill();
    for (Object* part : {_imageTop.Get(), _text.Get()})
        if (part) part->SetScale(1);
}

void NotificationCounter::Describe(Fields<NotificationCounter>& f) {
    f("imageTop", &NotificationCounter::_imageTop);
    f("text", &NotificationCounter::_text);
    f("mainAnimationScale", &NotificationCounter::_mainAnimationScale);
    f("duration", &NotificationCounter::_duration);
    f("ocelations", &NotificationCounter::_ocelations);
    f.Method("Play", &NotificationCounter::Play);
}

void NotificationCounterHelper::SetNotificationCount(NotificationCounter& counter, int count) {
    // The badge is switched on before it pulses. Counts of 0 and below leave after hiding it, with
    // the old text still in place.
    counter.GetObject().SetActive(count > 0);
    if (count <= 0) return;
    if (Label* label = counter.GetObject().GetBelow<Label>()) ShowCount(*label, count);
    counter.Play();
}

void NotificationCounterHelper::ShowCount(Label& number, int count) {
    constexpr int Most = 99;
    constexpr float Width = 51, WidthForMore = 81;  // of the template "kit/badge"
    // 99 is written as it is on the narrow badge; 100 becomes "99+" on the wide one.
    number.SetText(count > Most ? fmt::format("{}+", Most) : std::to_string(count));
    // The label's parent is what gets resized, so the label has to sit directly below the badge's
    // background.
    RectTransform::Of(*number.GetObject().Parent())->SetWidth(count > Most ? WidthForMore : Width);
}

// ---- the exclamation mark

void QuestIconExclamation::SetActive(bool isActive) {
    constexpr float FadeTime = 0.2f;
    // Also drops a fade-out that is still running, together with its closing `Disable`, which
    // would otherwise hide a mark that has just been shown again.
    _fade.Kill();
    if (isActive) {
        Enable();
        _fade.Append(FadeTo(_image, 1, FadeTime));
    } else if (_image->IsEnabled()) {
        // The image stays enabled until the fade is over, or it would vanish at once. `EndWith`
        // ties the sequence to this component, since the callback uses `this`.
        _fade.Append(FadeTo(_image, 0, FadeTime)).Call([this] { Disable(); }).EndWith(*this);
    }
}

void QuestIconExclamation::Enable() {
    _image->SetEnabled(true);
    // Clears the old float first, so that repeated calls do not stack loops or start from a
    // shifted position.
    StopFloating();
    _seq.Append(TweenHelper::UiFloatingImage(_image->Area(), 15, 3, 0.4f)).Loop();
}

void QuestIconExclamation::Disable() {
    StopFloating();
    _image->SetEnabled(false);
}

void QuestIconExclamation::StopFloating() {
    _seq.Kill();
    // Floating moves the image away from its place, which is taken to be the anchored position (0,
    // 0).
    _image->Area().SetAnchoredPosition({0, 0});
}

void QuestIconExclamation::Describe(Fields<QuestIconExclamation>& f) {
    f("image", &QuestIconExclamation::_image);
    f.Method("SetActive", &QuestIconExclamation::SetActive);
}

// ---- the spinner

Sequence RotateByDegree::Play() {
    _sequence.Kill();
    const auto step = [this] {
        // `std::remainder` keeps the angle between -180 and 180, so it does not grow while the
        // spinner runs: -180 - 45 = -225 becomes 135. At the default -45 degrees, eight steps make
        // a full turn.
        GetObject().SetRotation(std::remainder(GetObject().Rotation() + _rotateDegree, 360.f));
    };
    return _sequence.Call(step).Wait(_rotateTime).Loop().EndWith(*this);
}

void RotateByDegree::Stop() {
    if (!_sequence) return;
    _sequence.Kill();
    // The turn back is kept in the same member, so that a `Play` during these 0.2 seconds kills it
    // and does not fight it over the rotation.
    _sequence.Append(RotateTo(*this, 0, 0.2f));
}

void RotateByDegree::Describe(Fields<RotateByDegree>& f) {
    f("rotateDegree", &RotateByDegree::_rotateDegree);
    f("rotateTime", &RotateByDegree::_rotateTime);
    f.Method("Play", &RotateByDegree::PlayForTemplate);
    f.Method("Stop", &RotateByDegree::Stop);
}

// ---- the icon of the main screen

void NavigationIconAnimation::Hop() {
    const auto wiggle = [](TweenObject part) {
        return PunchRotation(part, 10, 1.5f, {.Vibrato = 2}).Ease(Ease::InCubic);
    };
    // Each round is a new sequence that calls `Hop` again on completion. Unlike a loop, this reads
    // the pause from the debug options every time, so a changed value counts from the next round
    // on.
    _sequence = Sequence();
    _sequence.Append(TweenHelper::UiFloatingImage(*_portmone, 12, 3, 0.4f))
        .Join(TweenHelper::UiFloatingImage(*_highlight, 15, 3, 0.4f))
        .Insert(0.5f, wiggle(_portmone))
        .Insert(0.5f, wiggle(_highlight))
        .Wait(DebugOptions::Current().MainUiNavigationIconAnimationPeriodicity)
        .OnComplete([this] { Hop(); })
        .EndWith(*this);
}

void NavigationIconAnimation::Describe(Fields<NavigationIconAnimation>& f) {
    f("portmone", &NavigationIconAnimation::_portmone);
    f("highlight", &NavigationIconAnimation::_highlight);
}

// ---- the gifts

void PresentsBoxForTimeBonus::Build() {
    // The gifts start apart and overlap. With the defaults, the left one ends at 5 s, the right
    // one at 0.4 + 4.9 = 5.3 s and the centre one at 1 + 5.1 = 6.1 s, which is the length of the
    // loop.
    _seq.Insert(0, Gift(_leftIconRect, _jumpY, _jumpDuration))
        .Insert(0.4f, Gift(_rightIconRect, _jumpY, 0.9f * _jumpDuration))
        .Insert(1, Gift(_centerIconRect, _jumpY + 4, 1.1f * _jumpDuration))
        .Loop();
    // The text grows for 0.4 s, holds for 0.1 s and shrinks until 1.1 s. It has its own sequence
    // because its loop is shorter than that of the gifts.
    _seqText.Append(ScaleTo(_text, 1.15f, 0.4f).Ease(Ease::InOutQuad))
        .Insert(0.5f, ScaleTo(_text, 1, 0.6f).Ease(Ease::InOutQuad))
        .Loop();
}

Sequence PresentsBoxForTimeBonus::Gift(TweenObject gift, float jumpY, float jumpDuration) const {
    const Punch punch{_vibrato, _elasticity};
    return Sequence()
        .Append(PunchRotation(gift, 8, _rotationDuration, punch))
        .Append(PunchPosition(gift, {0, jumpY}, jumpDuration, punch));
}

void PresentsBoxForTimeBonus::PlayAnimation() {
    // Built on the first call and reused after that, so later changes to the durations or heights
    // do not reach the tweens.
    if (!_seq) Build();
    _seq.Play();
    _seqText.Play();
    ShowGlows(true);
}

void PresentsBoxForTimeBonus::StopAnimation() {
    // The gifts halt where they are and go on from there at the next `PlayAnimation`, while the
    // text returns to its start.
    _seq.Pause();
    _seqText.Rewind();
    ShowGlows(false);
}

void PresentsBoxForTimeBonus::ShowGlows(bool areShown) {
    for (const Ref<Object>& glow : _glows) glow->SetActive(areShown);
}

void PresentsBoxForTimeBonus::Describe(Fields<PresentsBoxForTimeBonus>& f) {
    using P = PresentsBoxForTimeBonus;
    f("glows", &P::_glows);
    f("leftIconRect", &P::_leftIconRect);
    f("centerIconRect", &P::_centerIconRect);
    f("rightIconRect", &P::_rightIconRect);
    f("text", &P::_text);
    f("rotationDuration", &P::_rotationDuration);
    f("vibrato", &P::_vibrato);
    f("elasticity", &P::_elasticity);
    f("jumpY", &P::_jumpY);
    f("jumpDuration", &P::_jumpDuration);
    f.Method("PlayAnimation", &P::PlayAnimation);
    f.Method("StopAnimation", &P::StopAnimation);
}
