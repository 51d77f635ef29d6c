#pragma once
#include <functional>

#include "engine/core/ref.h"
#include "engine/motion/tween.h"
#include "engine/scene/routine.h"

class Playback;

/// How a sequence that is to be repeated goes on from its end.
enum class Repeat {
    FromStart,
    Onwards,  // with each value where the last round left it
    ThereAndBack,
};

/// Plays tweens, callbacks and other sequences in their order:
///
///     Sequence().Append(ScaleTo(icon, 1.2f, 0.1f)).Join(FadeTo(glow, 1, 0.1f)).Call(show).Append(ScaleTo(icon, 1,
///     0.2f));
///
/// A sequence plays by itself from the next motion step on, in game time, and is gone when it has ended. This class is
/// a handle to it: copies mean the same sequence, letting go of them stops nothing, and a sequence that has ended, or
/// of which all targets are gone, reads as not playing. Steps added to an empty or ended handle begin a new sequence.
class Sequence {
public:
    using Callback = std::function<void()>;

    // ---- a sequence's steps
    Sequence& Append(Tween tween);
    /// Appends another sequence, which must be complete, and belongs to this one from now on.
    Sequence& Append(Sequence inner);
    /// Adds a step that begins together with the last one.
    Sequence& Join(Tween tween);
    Sequence& Join(Sequence inner);
    Sequence& Insert(float at, Tween tween);
    Sequence& Insert(float at, Sequence inner);
    /// Appends a callback, which runs whenever the sequence passes it, in either direction, but not when it is rewound.
    Sequence& Call(Callback callback);
    Sequence& CallAt(float at, Callback callback);
    Sequence& Wait(float seconds);
    /// Puts a pause before all steps that the sequence has so far.
    Sequence& WaitFirst(float seconds);

    // ---- how a sequence plays
    /// Lets the whole sequence speed up and slow down by an ease, as a single tween does.
    Sequence& Ease(Curve ease);
    Sequence& Loop(Repeat repeat = Repeat::FromStart, int rounds = 0);  // 0: without end
    /// Lets the sequence wait before its first round only.
    Sequence& Delay(float seconds);
    /// Keeps the sequence when it has ended, to be played again or backwards.
    Sequence& Keep();
    /// Ends the sequence, without any callback, when the owner is gone: for callbacks that use the owner.
    Sequence& EndWith(const Watched& owner);

    Sequence& OnComplete(Callback callback);
    /// Sets a callback for when the sequence is back at its start after it was played backwards.
    Sequence& OnRewound(Callback callback);
    Sequence& OnUpdate(Callback callback);
    /// Sets a callback that is called last of all, whether the sequence was completed or killed.
    Sequence& OnEnd(Callback callback);

    // ---- while a sequence runs
    void Play();
    void PlayBackwards();
    void Pause();
    /// Takes the sequence back to its start, where it stays.
    void Rewind();
    /// Jumps to the sequence's end: values take their last state, callbacks still to come run once. An endless loop
    /// ends with its current round.
    void Complete();
    /// Ends the sequence and leaves all values as they are now.
    void Kill();

    bool IsPlaying() const;
    /// True while the sequence exists: it plays, is paused, or was kept after its end.
    explicit operator bool() const;
    float Length() const;  // of one round
    /// Waits until the sequence has reached its end or is gone: `co_await sequence.End()`.
    UntilWait End() const;

private:
    friend class Motion;
    Playback& Begun();
    Ref<Playback> _playback;
};
