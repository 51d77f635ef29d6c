/*
 * Runs one sequence: a list of steps, sorted by start, that holds tweens, callbacks and inner
 * sequences. `Advance` turns game time into a position, `Visit` goes there and tells the
 * listeners, `GoTo` walks through the rounds in between, and `Sweep` plays the steps that the time
 * has passed, forwards or backwards. Inner sequences are not advanced by the clock but moved by
 * their outer one through `Do`. Callbacks may move or end the sequence while it plays, so each
 * change raises `_turn`, and loops that find it changed stop and return false.
 */
#include "engine/motion/playback.h"

#include <algorithm>
#include <cmath>

#include "engine/core/clock.h"

Playback::Playback() : _now(Clock::Get().GameTime()) {}

// ---- building

void Playback::Add(float at, Action action) {
    // Without the delay, so that a joined step starts from the same time and only adds a delay of
    // its own.
    LastStart = at;
    Step step{at, 0, std::move(action)};
    if (const auto* tween = std::get_if<Tween>(&step.action)) {
        // A tween of 0.5 s with a delay of 0.2 s, added at 1, starts at 1.2 and makes the sequence
        // last at least 1.7 s.
        step.start += tween->_delay;
        step.length = tween->_seconds;
    } else if (const auto* inner = std::get_if<std::unique_ptr<Playback>>(&step.action)) {
        step.start += (*inner)->_delay;
        step.length = float((*inner)->Length());
    }
    Duration = std::max(Duration, step.start + step.length);
    // `Sweep` relies on this order. Steps with equal starts stay in the order in which they were
    // added.
    const auto place = std::upper_bound(_steps.begin(), _steps.end(), step.start,
                                        [](float start, const Step& other) { return start < other.start; });
    _steps.insert(place, std::move(step));
}

void Playback::AddFirst(float seconds) {
    for (Step& step : _steps) step.start += seconds;
    LastStart += seconds;
    Duration += seconds;
}

// ---- playing

void Playback::Advance(double now) {
    // The clock is read off before any return, so that time spent paused is not made up for later.
    const double passed = now - std::exchange(_now, now);
    if (_state == State::Ended) return;
    if (IsAbandoned()) return End();
    if (_state != State::Playing) return;

    constexpr double roundingErrors = 1e-6;  // must not cost a frame at the end
    double position = _position + (_forwards ? passed : -passed);
    // A position below 0 is what remains of the delay: no step is played and no listener is called
    // yet.
    if (_forwards && position < 0) {
        _position = position;
        return;
    }
    if (_forwards && position > Length() - roundingErrors) position = Length();
    if (!_forwards && position < roundingErrors) position = 0;
    // False means that a listener has moved the sequence, whose new course must not be cut off by
    // ending it. Arriving at the start when played backwards ends it as well.
    if (Visit(position, _forwards) && _state == State::Arrived && !IsKept) End();
}

void Playback::Play(bool forwards) {
    if (_state == State::Ended) return;
    ++_turn;
    if (_state != State::Playing) _now = Clock::Get().GameTime();
    _state = State::Playing;
    _forwards = forwards;
}

void Playback::Pause() {
    if (_state != State::Playing) return;
    ++_turn;
    _state = State::Paused;
}

void Playback::Rewind() {
    if (_state == State::Ended) return;
    GoTo(0, false, false);
    // `GoTo` has left the position at 0; going below it makes the delay run again on the next
    // `Play`.
    _position = -_delay;
    _state = State::Paused;
}

void Playback::Complete() {
    if (_state == State::Ended) return;
    if (IsAbandoned()) return End();
    _forwards = true;
    if (Visit(Length(), true) && !IsKept) End();
}

void Playback::End() {
    if (_state == State::Ended) return;
    ++_turn;
    // Set before anything is called, so that a listener or an inner sequence that ends this one
    // again returns at once.
    _state = State::Ended;
    EndWatch();
    for (std::size_t i = 0; i < _steps.size(); ++i)
        if (auto* inner = std::get_if<std::unique_ptr<Playback>>(&_steps[i].action)) (*inner)->End();
    Raise(Moment::End);
}

/// Takes the sequence to a position and calls its listeners. False when a listener has moved the sequence elsewhere.
bool Playback::Visit(double position, bool forwards) {
    if (!GoTo(position, forwards, true)) return false;
    const bool arrives = forwards ? position >= Length() : position <= 0;
    // Set before the listeners are called, so that they already find the sequence arrived. Update
    // comes before Complete or Rewound, and these are left out if an update has moved the
    // sequence.
    if (arrives)
        _state = State::Arrived;
    else if (_state == State::Arrived)
        _state = State::Playing;  // an inner sequence in its next round
    return Raise(Moment::Update) && (!arrives || Raise(forwards ? Moment::Complete : Moment::Rewound));
}

bool Playback::Raise(Moment moment) {
    // Once the owner is lost no listener is called, not even for the end. True, because nothing
    // has moved the sequence.
    if (_owner.IsLost()) return true;
    const unsigned turn = _turn;
    // By position and with a fresh size, since a listener may add others.
    for (std::size_t i = 0; i < _listeners.size(); ++i) {
        if (_listeners[i].first != moment) continue;
        (*_listeners[i].second)();
        if (_turn != turn) return false;
    }
    return true;
}

/// Turns the time in one round of a sequence into the time that its steps have reached, by its ease and direction.
float Playback::TimeAt(double time) const {
    // A sequence without length or without end has no fraction to ease, so its time is used as it
    // is.
    if (Duration <= 0 || Duration == Forever) return float(time);
    const double part = time / Duration;
    // The clamp keeps eases that overshoot within the steps. With a linear ease and a duration of
    // 2, the time 0.5 in a turned round becomes 0.75 * 2 = 1.5.
    return std::clamp(Ease.At(float(IsTurned() ? 1 - part : part)), 0.0f, 1.0f) * Duration;
}

Playback::Place Playback::PlaceOf(double position) const {
    if (Duration <= 0 || Duration == Forever) return {0, Duration <= 0 ? 0 : position};
    if (position == Forever) return {_round, Duration};
    // The limit puts the very end into the last round rather than the start of one more: with 3
    // rounds of 2 s, position 6 is time 2 of round 2. Without a set number of rounds, 1e9 keeps
    // the value within an int.
    const int round = int(std::min(position / Duration, Rounds > 0 ? Rounds - 1.0 : 1e9));
    return {round, position - double(Duration) * round};
}

bool Playback::GoTo(double position, bool forwards, bool withCalls) {
    const unsigned turn = ++_turn;
    const Place aim = PlaceOf(position);
    // The end of an endless repetition is taken to be the end of the present round.
    _position = position == Forever ? double(Duration) * (_round + 1) : position;

    // Goes round by round, so that the callbacks of rounds skipped in a long frame are still made.
    while (aim.round != _round) {
        const bool onwards = aim.round > _round;
        if (!onwards && HowToRepeat == Repeat::Onwards) {  // earlier rounds are forgotten
            _round = aim.round;
            break;
        }
        // Finishes the present round first. In a turned round the steps run the other way, which
        // the comparison with `IsTurned` reverses.
        if (!Sweep(TimeAt(onwards ? Duration : 0), onwards != IsTurned(), withCalls)) return false;
        _round += onwards ? 1 : -1;
        // Puts the targets back to where the next round begins, without callbacks, as this jump is
        // not part of the playing.
        if (HowToRepeat == Repeat::FromStart) Sweep(TimeAt(onwards ? 0 : Duration), !onwards, false);
        if (HowToRepeat == Repeat::Onwards) Continue();
        if (_turn != turn) return false;
    }
    return Sweep(TimeAt(aim.time), forwards != IsTurned(), withCalls);
}

void Playback::Continue() {
    _time = 0;
    for (Step& step : _steps) {
        // Marks the step as not yet played without moving its target, so that the next round
        // builds on the values reached.
        step.reached = -1;
        if (auto* tween = std::get_if<Tween>(&step.action)) tween->Continue();
        if (auto* inner = std::get_if<std::unique_ptr<Playback>>(&step.action)) {
            (*inner)->_round = 0;
            (*inner)->Continue();
        }
    }
}

bool Playback::Sweep(float time, bool forwards, bool withCalls) {
    const unsigned turn = _turn;
    // Plays the steps in the direction of their own time, which under an ease such as `InOutFlash` runs backwards for a
    // while although the sequence is played forwards.
    if (time != _time) forwards = time > _time;
    _time = time;
    if (forwards) {
        for (std::size_t i = 0; i < _steps.size() && _steps[i].start <= time; ++i) {
            Step& step = _steps[i];
            // `reached` is -1 before a step is played. A callback has length 0, so it runs once
            // and is then passed over.
            if (step.reached >= step.length) continue;
            // Noted before the step runs, so that moves made by its callback see it as played. The
            // limit gives a tween its exact final value: start 1, length 0.5 and time 2 give 0.5.
            step.reached = std::min(time - step.start, step.length);
            if (!Do(step, step.reached, true, withCalls) || _turn != turn) return false;
        }
    } else {
        // Goes from the last step to the first, so that of several tweens on one value the
        // earliest has the last word.
        for (std::size_t i = _steps.size(); i-- > 0;) {
            Step& step = _steps[i];
            // A step that starts at 0 would never lie after `time`, so reaching 0 counts as
            // leaving it.
            const bool isLeft = time < step.start || time <= 0;
            if (step.reached < 0 || (!isLeft && time >= step.start + step.length)) continue;
            const float reached = std::max(time - step.start, 0.0f);
            // A step that is left is applied at 0, which takes it to its beginning, but is noted
            // as -1 so that it can be played again. Going back to 0.5 does this to a step that
            // starts at 1.
            step.reached = isLeft ? -1 : reached;
            if (!Do(step, reached, false, withCalls) || _turn != turn) return false;
        }
    }
    return true;
}

bool Playback::Do(Step& step, float time, bool forwards, bool withCalls) {
    if (auto* tween = std::get_if<Tween>(&step.action)) {
        tween->Apply(time);
    } else if (auto* inner = std::get_if<std::unique_ptr<Playback>>(&step.action)) {
        Playback& playback = **inner;
        // An inner sequence without targets ends here and counts as done, while the outer one goes
        // on.
        if (playback.IsAbandoned()) playback.End();
        if (playback._state == State::Ended) return true;
        // Only `Visit` calls the inner listeners; the silent way just moves the steps.
        return withCalls ? playback.Visit(time, forwards) : playback.GoTo(time, forwards, false);
    } else if (withCalls) {
        (*std::get<Call>(step.action))();
    }
    return true;
}

// ---- targets

bool Playback::HasTweens() const {
    return std::any_of(_steps.begin(), _steps.end(), [](const Step& step) {
        const auto* inner = std::get_if<std::unique_ptr<Playback>>(&step.action);
        return inner ? (*inner)->HasTweens() : std::holds_alternative<Tween>(step.action);
    });
}

bool Playback::HasTargets() const {
    return std::any_of(_steps.begin(), _steps.end(), [](const Step& step) {
        if (const auto* tween = std::get_if<Tween>(&step.action)) return bool(tween->_target);
        const auto* inner = std::get_if<std::unique_ptr<Playback>>(&step.action);
        return inner && (*inner)->HasTargets();
    });
}

bool Playback::IsAbandoned() const {
    // Having no targets counts only if there are tweens, so a sequence of mere callbacks goes on
    // running.
    return _owner.IsLost() || (!HasTargets() && HasTweens());
}

void Playback::Forget(const Object& object) {
    for (Step& step : _steps) {
        if (auto* tween = std::get_if<Tween>(&step.action)) {
            // The step stays in the list, so the timing of the others does not change.
            if (tween->Changes(object)) tween->_target = nullptr;
        } else if (auto* inner = std::get_if<std::unique_ptr<Playback>>(&step.action)) {
            (*inner)->Forget(object);
        }
    }
}
