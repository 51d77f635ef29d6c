#pragma once
#include <functional>

#include "engine/core/ref.h"
#include "engine/motion/tween.h"
#include "engine/scene/routine.h"

class Playback;

/// What a sequence does when it has reached its end and is to go on.
enum class Repeat {
    FromStart,
    Onwards,  // with each value where the last round left it
    ThereAndBack,
};

/// Tweens, callbacks and other sequences in their order:
///
///     Sequence().Append(ScaleTo(icon, 1.2f, 0.1f)).Join(FadeTo(glow, 1, 0.1f)).Call(show).Append(ScaleTo(icon, 1,
///     0.2f));
///
/// It plays by itself from the next motion step on, in game time, and is gone when it has ended. This is a handle to
/// it: copies mean the same sequence, letting go of them stops nothing, and one that has ended, or of which all targets
/// are gone, reads as not playing. Steps added to an empty or ended handle begin a new sequence.
class Sequence {
public:
    using Callback = std::function<void()>;

    // ---- its steps
    Sequence& Append(Tween tween);
    /// The inner sequence is complete by now and belongs to this one from here on.
    Sequence& Append(Sequence inner);
    /// Begins together with the last step that was appended.
    Sequence& Join(Tween tween);
    Sequence& Join(Sequence inner);
    Sequence& Insert(float at, Tween tween);
    Sequence& Insert(float at, Sequence inner);
    /// Runs whenever the sequence comes past, in either direction; not when it is rewound.
    Sequence& Call(Callback callback);
    Sequence& CallAt(float at, Callback callback);
    Sequence& Wait(float seconds);
    /// Puts a pause before all steps that the sequence has so far.
    Sequence& WaitFirst(float seconds);

    // ---- how it plays
    /// Eases the clock of the whole sequence.
    Sequence& Ease(Curve ease);
    Sequence& Loop(Repeat repeat = Repeat::FromStart, int rounds = 0);  // 0: without end
    /// Waits before the first round only.
    Sequence& Delay(float seconds);
    /// Stays when it has ended, to be played again or backwards.
    Sequence& Keep();
    /// Ends, without any callback, when the owner is gone: for callbacks that use the owner.
    Sequence& EndWith(const Watched& owner);

    Sequence& OnComplete(Callback callback);
    /// Called when the sequence is back at its start after playing backwards.
    Sequence& OnRewound(Callback callback);
    Sequence& OnUpdate(Callback callback);
    /// Called last of all, whether the sequence was completed or killed.
    Sequence& OnEnd(Callback callback);

    // ---- while it runs
    void Play();
    void PlayBackwards();
    void Pause();
    /// Goes back to the start and stays there.
    void Rewind();
    /// Jumps to the end: values take their last state, callbacks still to come run once. An endless loop ends with
    /// its current round.
    void Complete();
    /// Ends the sequence and leaves all values as they are now.
    void Kill();

    bool IsPlaying() const;
    /// There still is a sequence: playing, paused or kept.
    explicit operator bool() const;
    float Length() const;  // of one round
    /// `co_await sequence.End()`: goes on when it has arrived or is gone.
    UntilWait End() const;

private:
    friend class Motion;
    Playback& Begun();
    Ref<Playback> _playback;
};
