#pragma once
#include <functional>
#include <limits>
#include <memory>
#include <variant>
#include <vector>

#include "engine/motion/sequence.h"

/// What a `Sequence` plays: its steps in order of time and how far each has come.
///
/// Callbacks may do anything to the sequence that is calling them. Each step therefore notes how far it is before it
/// acts, and every command begins a new turn: code that comes back from a callback and finds another turn leaves the
/// rest to that turn.
class Playback final : public Watched {
public:
    static constexpr double Forever = std::numeric_limits<double>::infinity();
    using Call = std::unique_ptr<Sequence::Callback>;  // by pointer, so that it stays where it is while it runs
    using Action = std::variant<Tween, std::unique_ptr<Playback>, Call>;
    enum class Moment : std::uint8_t { Update, Complete, Rewound, End };
    enum class State : std::uint8_t { Playing, Paused, Arrived, Ended };

    Playback();

    // ---- building
    void Add(float at, Action action);
    void AddFirst(float seconds);
    void Tell(Moment moment, Sequence::Callback callback) {
        _listeners.emplace_back(moment, std::make_unique<Sequence::Callback>(std::move(callback)));
    }
    float LastStart = 0, Duration = 0;  // the start of the step added last; the length of one round
    Curve Ease = ::Ease::Linear;
    Repeat HowToRepeat = Repeat::FromStart;
    int Rounds = 1;  // 0: without end
    bool IsKept = false;
    void SetDelay(float seconds) { _position = -(_delay = seconds); }
    void SetOwner(const Watched& owner) { _owner = &owner; }

    // ---- playing
    void Advance(double now);
    void Play(bool forwards);
    void Pause();
    void Rewind();
    void Complete();
    void End();
    State GetState() const { return _state; }
    /// True when the sequence's owner is gone, or everything that the sequence changes.
    bool IsAbandoned() const;
    void Forget(const Object& object);

private:
    struct Step {
        float start, length;
        Action action;
        float reached = -1;  // seconds since the step's start; below 0 before it
    };
    double Length() const { return Rounds == 0 ? Forever : double(Duration) * Rounds; }
    bool IsTurned() const { return HowToRepeat == Repeat::ThereAndBack && _round % 2 == 1; }
    struct Place {
        int round;
        double time;
    };
    Place PlaceOf(double position) const;
    float TimeAt(double time) const;
    void Continue();
    bool Visit(double position, bool forwards);
    bool GoTo(double position, bool forwards, bool withCalls);
    bool Sweep(float time, bool forwards, bool withCalls);
    bool Do(Step& step, float time, bool forwards, bool withCalls);
    bool Raise(Moment moment);
    bool HasTweens() const;
    bool HasTargets() const;

    std::vector<Step> _steps;
    std::vector<std::pair<Moment, Call>> _listeners;
    Ref<const Watched> _owner;
    double _now, _position = 0;   // the position counts over all rounds; below 0 during the delay
    float _delay = 0, _time = 0;  // the time in the round, by its eased clock
    int _round = 0;
    unsigned _turn = 0;
    State _state = State::Playing;
    bool _forwards = true;
};
