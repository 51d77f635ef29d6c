#pragma once
#include <memory>
#include <vector>

#include "engine/core/current.h"
#include "engine/core/random.h"
#include "engine/motion/sequence.h"

/// Moves all tweens and sequences of the application, once a frame after its routines.
class Motion : public Current<Motion> {
public:
    Motion();
    ~Motion();

    /// Plays one tween by itself: `Motion::Play(MoveTo(panel, to, 0.3f).Ease(Ease::OutBack))`.
    static Sequence Play(Tween tween);
    /// Ends all tweens that change this object or its components, and the sequences that have no other tweens.
    static void Kill(const Object& object);

    void Step();
    int Count() const { return int(_running.size()); }

    /// Random numbers for shakes, which must not disturb the game's own random numbers.
    RandomSource Chance{7};

private:
    friend class Sequence;
    Playback& Add();
    std::unique_ptr<Playback> Take(const Playback& playback);
    void Sweep();

    std::vector<std::unique_ptr<Playback>> _running, _ended;
};
