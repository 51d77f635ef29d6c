/*
 * Builds the tutorial finger's gestures as timed sequences over one shared set of pictures and
 * particles. `Play` stops the running gesture, puts the parts back into their starting pose and
 * then asks the subclass for its `Timeline`. A timeline may set a different starting pose at once,
 * before its motions begin, which is why the reset has to come first. Times follow from splitting
 * a total into three phases and those into shares, so changing one share shifts the steps that
 * depend on it.
 */
#include "ui/framework/guidance/finger_gestures.h"

#include "ui/framework/effects/tween_helper.h"

namespace {
/// The lengths of a gesture's phases. The first ends at the part `first` of the whole, the second at `second`.
struct Phases {
    // The arguments `first` and `second` are points on the whole, not lengths, and must rise from
    // 0 to 1. For (4, 0.15, 0.55) the phases last 0.6, 1.6 and 1.8 seconds.
    constexpr Phases(float duration, float first, float second)
        : anticipation(duration * first), main(duration * (second - first)), followThrough(duration * (1 - second)) {}
    float anticipation, main, followThrough;
};

/// Where the hand's picture lies in its holder while the finger touches, and its angle in degrees in the air and at the
/// touch.
const Vec2 HandAtRest{47.73627f, -150.8462f};
constexpr float HandRaised = -30, HandTouching = -18;

// Holds its own copy of the reference, because the callback runs long after the timeline has been
// built.
Sequence::Callback Sparkle(Ref<ParticleSystem> particles) {
    return [particles] {
        particles->GetObject().SetActive(true);
        particles->Play();
    };
}
}  // namespace

void FingerParams::Describe(Fields<FingerParams>& f) {
    f("hand", &FingerParams::Img);
    f("pivot", &FingerParams::Pivot);
    f("dragEase", &FingerParams::EaseCurve);
    f("ring", &FingerParams::Ring);
    f("ring2", &FingerParams::Ring2);
    f("tapParticles", &FingerParams::TapParticles);
    f("dragParticles", &FingerParams::DragParticles);
    f("ghost", &FingerParams::TargetImage);
}

// Resets twice: before the timeline is built, so that it starts from a known pose, and again when
// the sequence ends.
void FingerBase::Play() {
    Cleanup();
    Reset();
    _sequence = Timeline();
    _sequence.OnEnd([this] { Reset(); }).EndWith(*this);
}

void FingerBase::Reset() const {
    const FingerParams& p = _params;
    const auto putBack = [](Object& object, Vec2 position, float scale) {
        object.SetPosition(position);
        object.SetScale(scale);
    };
    putBack(*p.Pivot, {0, 0}, 1);
    putBack(p.Img->GetObject(), HandAtRest, 1);
    p.Img->GetObject().SetRotation(HandRaised);
    p.Img->SetAlpha(0);
    for (Image* ring : {p.Ring.Get(), p.Ring2.Get()}) {
        putBack(ring->GetObject(), {0, 0}, 0);
        // Comes after the hand's alpha was set to 0, so that the rings take over a colour that
        // can't be seen.
        ring->SetColor(p.Img->Color());
    }
    p.TargetImage->GetObject().SetPosition({0, 0});
    p.TargetImage->SetAlpha(0);
    p.DragParticles->Stop();
}

// ---- tap

Sequence FingerTap::Timeline() const {
    constexpr Phases phases(4, 0.15f, 0.55f);
    const FingerParams& p = _params;
    const Vec2 away{0, -120};
    // With a main phase of 1.6 seconds, `down` is 0.64 and `up` 0.96. The way down splits into
    // 0.256 for winding up and 0.384 for the strike, and the touch falls at 0.6 + 0.64 = 1.24
    // seconds.
    const auto [down, up] = Durations(phases.main, 0.4f);
    const auto [windUp, strike] = Durations(down, 0.4f);
    const float touch = phases.anticipation + down;

    // Applied at once, because the reset left the pivot at (0, 0) and the first phase only fades
    // and scales.
    p.Pivot->SetPosition(away);
    Sequence tap;
    tap.Append(FadeTo(p.Img, 1, phases.anticipation)).Join(ScaleTo(p.Pivot, 1.1f, phases.anticipation));
    // While the pivot comes down, the hand first leans back to -30 * 1.3 = -39 degrees and then
    // turns to -18. The delay of `windUp` makes the two turns follow each other within `down`.
    tap.Append(MoveTo(p.Pivot, Vec2(0), down).Ease(Ease::InBack))
        .Join(ScaleTo(p.Pivot, 1, down).Ease(Ease::InBack))
        .Join(RotateTo(p.Img, HandRaised * 1.3f, windUp).Ease(Ease::OutCubic))
        .Join(RotateTo(p.Img, HandTouching, strike).Delay(windUp).Ease(Ease::InOutCubic));
    tap.Append(MoveTo(p.Pivot, away, up).Ease(Ease::InSine))
        .Join(ScaleTo(p.Pivot, 1.1f, up).Ease(Ease::InSine))
        .Join(RotateTo(p.Img, HandRaised, up * 0.9f).Ease(Ease::InSine));
    tap.Append(ScaleTo(p.Pivot, 1.3f, phases.followThrough))
        .Join(MoveTo(p.Pivot, away * 1.6f, phases.followThrough))
        .Join(FadeTo(p.Img, 0, phases.followThrough));
    // Inserted at a fixed time, so that the ring starts at the touch while the hand is already
    // lifting.
    return tap.Insert(touch, Ripple(phases.followThrough));
}

Sequence FingerTap::Ripple(float seconds) const {
    const FingerParams& p = _params;
    // The second fade is inserted at the half, so the ring grows throughout while it appears and
    // vanishes again.
    return Sequence()
        .Call(Sparkle(p.TapParticles))
        .Append(ScaleTo(p.Ring, 2, seconds).Ease(Ease::OutCubic))
        .Join(FadeTo(p.Ring, 0.7f, seconds / 2))
        .Insert(seconds / 2, FadeTo(p.Ring, 0, seconds / 2).Ease(Ease::InQuart))
        .Ease(Ease::OutCubic);
}

// ---- double tap

Sequence FingerDoubleTap::Timeline() const {
    constexpr Phases phases(4, 0.3f, 0.7f);
    const FingerParams& p = _params;
    const Vec2 away{0, -60};
    const auto [appear, lift] = Durations(phases.anticipation, 0.3f);
    const auto [first, second] = Durations(phases.main, 0.46f);

    // No step of this gesture turns the hand, so it gets the touching angle from the start.
    p.Img->GetObject().SetRotation(HandTouching);
    Sequence taps;
    taps.Append(FadeTo(p.Img, 1, appear))
        .Append(MoveTo(p.Img, HandAtRest + away, lift).Ease(Ease::OutCirc))
        .Join(ScaleTo(p.Img, 1.1f, lift));
    // The main phase of 1.6 seconds is split into 0.736 and 0.864, so the taps start at 1.2 and
    // 1.936 seconds. Between them the hand draws back just half of `away`, and after the second
    // one all of it.
    taps.Insert(phases.anticipation, OneTap(*p.Ring, first, HandAtRest + away * 0.5f))
        .Insert(phases.anticipation + first, OneTap(*p.Ring2, second, HandAtRest + away));
    return taps.Append(ScaleTo(p.Img, 1.3f, phases.followThrough))
        .Join(MoveTo(p.Img, HandAtRest, phases.followThrough))
        .Join(FadeTo(p.Img, 0, phases.followThrough));
}

Sequence FingerDoubleTap::OneTap(Image& ring, float seconds, Vec2 lifted) const {
    const FingerParams& p = _params;
    const auto [down, up] = Durations(seconds, 0.4f);
    Sequence ripple;
    // The last fade is appended after the spreading, so a ring lasts one and a half times
    // `seconds`. For 0.736 that is 1.104, longer than the wait for the second tap, which is why
    // each tap needs its own ring.
    ripple.Append(ScaleTo(ring, 1.4f, seconds))
        .Join(FadeTo(ring, 0.6f, seconds / 2))
        .Call(Sparkle(p.DragParticles))
        .Append(FadeTo(ring, 0, seconds / 2))
        .Ease(Ease::OutCubic);
    return Sequence()
        .Append(MoveTo(p.Img, HandAtRest, down).Ease(Ease::InBack))
        .Join(ScaleTo(p.Img, 1, down).Ease(Ease::InBack))
        .Append(MoveTo(p.Img, lifted, up).Ease(Ease::InOutQuad))
        .Join(ScaleTo(p.Img, 1.1f, up))
        .Join(ripple);
}

// ---- drag

Sequence FingerDrag::Timeline() const {
    constexpr Phases phases(3, 0.4f, 0.85f);
    return Sequence().Append(Grab(phases.anticipation)).Append(Carry(phases.main)).Append(LetGo(phases.followThrough));
}

Sequence FingerDrag::Grab(float seconds) const {
    const FingerParams& p = _params;
    // Of 1.2 seconds, `down` gets 0.72 and `hold` 0.48. Both `grow` + `shrink` and `still` +
    // `turn` add up to `down`, so the inserted steps end as the hand arrives and the ring follows.
    const auto [down, hold] = Durations(seconds, 0.6f);
    const auto [grow, shrink] = Durations(down, 0.4f);
    const auto [still, turn] = Durations(down, 0.1f);
    p.Img->GetObject().SetPosition(HandAtRest + Vec2(0, -120));
    return Sequence()
        .Append(MoveTo(p.Img, HandAtRest, down).Ease(Ease::InBack))
        .Join(FadeTo(p.Img, 1, down).Ease(Ease::OutQuint))
        .Join(ScaleTo(p.Pivot, 1.1f, grow).Ease(Ease::OutCubic))
        .Insert(grow, ScaleTo(p.Pivot, 1, shrink).Ease(Ease::InOutCubic))
        .Insert(still, RotateTo(p.Img, HandTouching, turn).Ease(Ease::InBack))
        .Call(Sparkle(p.DragParticles))
        .Append(ScaleTo(p.Ring, 1, hold).Ease(Ease::OutBack))
        .Join(FadeTo(p.Ring, 0.6f, hold).Ease(Ease::OutBack));
}

Sequence FingerDrag::Carry(float seconds) const {
    constexpr float Wiggle = 10;
    const FingerParams& p = _params;
    // Pivot, ring and ghost get the same target, wiggle, time and easing, so that they travel
    // together.
    const auto fly = [&](Object& part) {
        return TweenHelper::FlyToTarget(part, p.TargetPosition, Wiggle, seconds, p.EaseCurve);
    };
    Sequence carry;
    carry.Append(fly(*p.Pivot)).Join(fly(p.Ring->GetObject()));
    // The fade of 0 seconds makes the ghost appear when the carrying starts, not while the hand is
    // still grabbing.
    if (p.IsTargetImageActive) carry.Join(FadeTo(p.TargetImage, 1, 0)).Join(fly(p.TargetImage->GetObject()));
    return carry;
}

Sequence FingerDrag::LetGo(float seconds) const {
    const FingerParams& p = _params;
    const auto [lift, leave] = Durations(seconds, 0.3f);
    Sequence end;
    end.Append(ScaleTo(p.Pivot, 1.1f, lift).Ease(Ease::OutQuint))
        .Join(ScaleTo(p.Ring, 0, lift).Ease(Ease::InBack))
        .Call([particles = p.DragParticles] { particles->Stop(); })
        .Append(MoveTo(p.Img, HandAtRest, leave).Ease(Ease::OutCubic))
        .Join(FadeTo(p.Img, 0, leave).Ease(Ease::InQuint))
        .Join(RotateTo(p.Img, HandRaised, leave * 0.9f).Ease(Ease::InSine));
    // Inserted at 0 to run beside the other steps for the whole phase, since an append would start
    // it after the hand has left.
    if (p.IsTargetImageActive) end.Insert(0, FadeTo(p.TargetImage, 0, seconds));
    return end;
}
