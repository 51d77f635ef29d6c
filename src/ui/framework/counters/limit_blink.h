#pragma once
#include "engine/motion/sequence.h"
#include "engine/ui/label.h"

/// Lets an amount turn red and jump when it has reached its limit. An amount that still blinks is left alone.
class LimitBlink {
public:
    void Play(Label& label) {
        if (!_sequence) Begin(label, 1, 0.7f, 2);
    }
    /// Lets the amount blink four times, for the tutorial, which goes on in `callback`.
    void PlayLong(Label& label, Sequence::Callback callback) {
        _sequence.Complete();
        Begin(label, 4, 2, 4);
        if (callback) _sequence.OnComplete(std::move(callback));
    }

private:
    void Begin(Label& label, int blinks, float punchTime, float vibrato) {
        constexpr float HalfBlink = 0.5f;
        _sequence = Sequence();
        for (int i = 0; i < blinks; ++i)
            _sequence.Append(TintTo(label, {1, 0, 0}, HalfBlink)).Append(TintTo(label, label.Color(), HalfBlink));
        _sequence.Insert(0, PunchScale(label, Vec2(1.2f), punchTime, {vibrato, 0}));
    }
    Sequence _sequence;
};
