/*
 * Keeps the list of running sequences, advances them once per step, and implements the handles
 * through which callers build and control them. A building method on an empty handle first adds a
 * new playback to the list, whereas the control methods do nothing there. Inserting one sequence
 * into another moves its playback out of the list and into the outer one, which advances it from
 * then on. Callbacks may change the list at any moment, so entries are only emptied or marked as
 * ended, and `Sweep` closes the gaps at the end of a step.
 */
#include "engine/motion/motion.h"

#include <algorithm>
#include <cassert>
#include <exception>

#include "engine/core/clock.h"
#include "engine/core/log.h"
#include "engine/motion/playback.h"

// Defined here because destroying the lists needs the complete type `Playback`.
Motion::Motion() = default;
Motion::~Motion() = default;

Sequence Motion::Play(Tween tween) {
    const float delay = std::exchange(tween._delay, 0.0f);  // the delay comes once, not in each round
    return Sequence().Append(std::move(tween)).Delay(delay);
}

void Motion::Kill(const Object& object) {
    auto& running = Get()._running;
    for (std::size_t i = 0; i < running.size(); ++i) {  // by position: callbacks may start other sequences
        if (!running[i]) continue;
        // Clears the matching targets, also in inner sequences. The sequence ends only if none of
        // its tweens has a target left; otherwise it goes on with the others.
        running[i]->Forget(object);
        if (running[i]->IsAbandoned()) running[i]->End();
    }
}

Playback& Motion::Add() {
    // The playback lives on the heap, so the reference stays valid when the list grows.
    return *_running.emplace_back(std::make_unique<Playback>());
}

std::unique_ptr<Playback> Motion::Take(const Playback& playback) {
    // Searches from the newest entry. A sequence that is already a part of another is not in the
    // list and gives null.
    const auto at =
        std::find_if(_running.rbegin(), _running.rend(), [&](const auto& one) { return one.get() == &playback; });
    return at == _running.rend() ? nullptr : std::move(*at);  // the gap is closed by the next step
}

void Motion::Step() {
    const double now = Clock::Get().GameTime();
    // Advances all sequences in two passes: those started during the first get their turn in the second. Those started
    // during the second wait for the next frame, so that sequences of no length that start each other do not hold up
    // the game.
    std::size_t done = 0;
    bool hasGaps = false;
    for (int pass = 0; pass < 2; ++pass) {
        // The count is fixed for each pass while `done` runs on. If three sequences run and start
        // two more, the second pass takes entries 3 and 4, and whatever those add waits.
        for (const std::size_t count = _running.size(); done < count; ++done) {
            Playback* playback = _running[done].get();
            if (playback) {
                try {
                    playback->Advance(now);
                } catch (const std::exception& e) {
                    Log::Error("a sequence was ended by its callback: {}", e.what());
                    // Without this the sequence would stay in the list and could throw again in
                    // every frame.
                    playback->End();
                }
            }
            // A sequence that is ended by another one after its own turn is noticed in the next
            // step.
            hasGaps |= !playback || playback->GetState() == Playback::State::Ended;
        }
    }
    if (hasGaps) Sweep();
}

void Motion::Sweep() {
    // Frees ended sequences only once they are out of the list of running ones: freeing what their callbacks hold may
    // start or end other sequences.
    std::size_t kept = 0;
    for (auto& playback : _running) {
        if (!playback) continue;
        if (playback->GetState() == Playback::State::Ended)
            _ended.push_back(std::move(playback));
        else
            _running[kept++] = std::move(playback);
    }
    // The slots behind `kept` are empty by now, so cutting them off frees no playback.
    _running.resize(kept);
    // `_ended` is already empty when the old contents are destroyed at the end of this statement,
    // so code that runs during the freeing finds both lists in order.
    std::exchange(_ended, {});
}

// ---- handles

Playback& Sequence::Begun() {
    // Also starts a new sequence if the one this handle pointed to is gone.
    if (!_playback) _playback = &Motion::Get().Add();
    return *_playback;
}

Sequence& Sequence::Insert(float at, Tween tween) {
    return Begun().Add(at, std::move(tween)), *this;
}
Sequence& Sequence::Insert(float at, Sequence inner) {
    // An empty inner handle adds nothing and does not start the outer sequence either.
    if (!inner._playback) return *this;
    assert(&Begun() != inner._playback.Get() && "a sequence cannot be a part of itself");
    if (auto taken = Motion::Get().Take(*inner._playback)) Begun().Add(at, std::move(taken));
    return *this;
}
Sequence& Sequence::Append(Tween tween) {
    // `Duration` is the end of everything added so far, not just of the last step.
    return Insert(Begun().Duration, std::move(tween));
}
Sequence& Sequence::Append(Sequence inner) {
    return Insert(Begun().Duration, std::move(inner));
}
Sequence& Sequence::Join(Tween tween) {
    // Starts with the step added last: after tweens of 1 s and 2 s in a row, a joined one starts
    // at 1. A callback counts as such a step too.
    return Insert(Begun().LastStart, std::move(tween));
}
Sequence& Sequence::Join(Sequence inner) {
    return Insert(Begun().LastStart, std::move(inner));
}
Sequence& Sequence::Call(Callback callback) {
    return CallAt(Begun().Duration, std::move(callback));
}
Sequence& Sequence::CallAt(float at, Callback callback) {
    return Begun().Add(at, std::make_unique<Callback>(std::move(callback))), *this;
}
Sequence& Sequence::Wait(float seconds) {
    // Adds no step: after a tween of 1 s and a wait of 0.5 s, the next one appended starts at 1.5.
    return Begun().Duration += seconds, *this;
}
Sequence& Sequence::WaitFirst(float seconds) {
    return Begun().AddFirst(seconds), *this;
}

Sequence& Sequence::Ease(Curve ease) {
    return Begun().Ease = std::move(ease), *this;
}
Sequence& Sequence::Loop(Repeat repeat, int rounds) {
    Begun().HowToRepeat = repeat;
    Begun().Rounds = rounds;
    return *this;
}
Sequence& Sequence::Delay(float seconds) {
    return Begun().SetDelay(seconds), *this;
}
Sequence& Sequence::Keep() {
    // A kept sequence is not ended on arrival, so it can be rewound or played again.
    return Begun().IsKept = true, *this;
}
Sequence& Sequence::EndWith(const Watched& owner) {
    return Begun().SetOwner(owner), *this;
}

Sequence& Sequence::OnComplete(Callback c) {
    return Begun().Tell(Playback::Moment::Complete, std::move(c)), *this;
}
Sequence& Sequence::OnRewound(Callback c) {
    return Begun().Tell(Playback::Moment::Rewound, std::move(c)), *this;
}
Sequence& Sequence::OnUpdate(Callback c) {
    return Begun().Tell(Playback::Moment::Update, std::move(c)), *this;
}
Sequence& Sequence::OnEnd(Callback c) {
    return Begun().Tell(Playback::Moment::End, std::move(c)), *this;
}

void Sequence::Play() {
    if (_playback) _playback->Play(true);
}
void Sequence::PlayBackwards() {
    if (_playback) _playback->Play(false);
}
void Sequence::Pause() {
    if (_playback) _playback->Pause();
}
void Sequence::Rewind() {
    if (_playback) _playback->Rewind();
}
void Sequence::Complete() {
    if (_playback) _playback->Complete();
}
void Sequence::Kill() {
    if (_playback) _playback->End();
}

bool Sequence::IsPlaying() const {
    // An abandoned sequence keeps the state `Playing` until it is next advanced, hence the second
    // check.
    return _playback && _playback->GetState() == Playback::State::Playing && !_playback->IsAbandoned();
}
Sequence::operator bool() const {
    return bool(_playback);
}
float Sequence::Length() const {
    // The length of a single round, however often the sequence repeats.
    return _playback ? _playback->Duration : 0;
}
UntilWait Sequence::End() const {
    // Holds its own copy of the reference, so waiting goes on after this handle is gone. A kept
    // sequence satisfies it by arriving, another one by being freed.
    return Until([playback = _playback] { return !playback || playback->GetState() == Playback::State::Arrived; });
}
