#pragma once
#include "engine/motion/sequence.h"
#include "engine/render/components/particles.h"
#include "engine/ui/graphic.h"

/// The gestures that `FingerPointer` plays. Each has three phases: the hand appears, it acts, it leaves.

/// The pictures, effects and settings of the tutorial's finger, which all gestures share.
struct FingerParams {
    Ref<Image> Img;     // the hand
    Ref<Object> Pivot;  // moves and scales the hand; the fingertip rests on it
    Curve EaseCurve;    // the easing of a drag
    Ref<Image> Ring, Ring2;
    Ref<ParticleSystem> TapParticles, DragParticles;
    Vec2 TargetPosition{0, 0};  // where a drag ends, on the canvas
    Ref<Image> TargetImage;     // a ghost of what is dragged
    bool IsTargetImageActive = false;

    static void Describe(Fields<FingerParams>& f);
};

class FingerBase : public Watched {
public:
    enum class FingerType { Tap, DoubleTap, Drag };

    explicit FingerBase(const FingerParams& params) : _params(params) {}
    virtual FingerType Type() const = 0;
    void Play();
    /// Stops the gesture and leaves the hand unseen in its place of rest.
    void Cleanup() { _sequence.Kill(); }
    bool IsPlayingAnimation() const { return _sequence.IsPlaying(); }

protected:
    /// Splits a duration in two: its share `present` (from 0 to 1), and the rest.
    static std::pair<float, float> Durations(float dur, float present) { return {dur * present, dur * (1 - present)}; }
    virtual Sequence Timeline() const = 0;

    const FingerParams& _params;

private:
    void Reset() const;

    Sequence _sequence;
};
inline auto Names(FingerBase::FingerType) {
    using enum FingerBase::FingerType;
    return EnumNames<FingerBase::FingerType>{{"Tap", Tap}, {"DoubleTap", DoubleTap}, {"Drag", Drag}};
}

class FingerTap final : public FingerBase {
public:
    using FingerBase::FingerBase;
    FingerType Type() const override { return FingerType::Tap; }

private:
    Sequence Timeline() const override;
    Sequence Ripple(float seconds) const;
};

class FingerDoubleTap final : public FingerBase {
public:
    using FingerBase::FingerBase;
    FingerType Type() const override { return FingerType::DoubleTap; }

private:
    Sequence Timeline() const override;
    /// Moves the hand down, and up again to `lifted`, while a ring spreads from the touched point.
    Sequence OneTap(Image& ring, float seconds, Vec2 lifted) const;
};

class FingerDrag final : public FingerBase {
public:
    using FingerBase::FingerBase;
    FingerType Type() const override { return FingerType::Drag; }

private:
    Sequence Timeline() const override;
    Sequence Grab(float seconds) const;
    Sequence Carry(float seconds) const;
    Sequence LetGo(float seconds) const;
};
