/*
 * Runs coroutines as routines that belong to a host and go on from the frame loop. `Start` runs a
 * routine to its first wait. A wait that is not over at once files a `Place`, and `Step` or
 * `EndOfFrame` resumes the places that still count. Ending a run only marks it, takes it off its
 * host and wakes those that wait for it. Its coroutine frames stay until `Sweep`, so that must be
 * called from outside of any routine.
 */
#include "engine/scene/routine.h"

#include <algorithm>
#include <cassert>

#include "engine/core/clock.h"
#include "engine/core/log.h"

namespace routine_detail {

// Handles, places and the host's chain share it and keep it alive through `holders`. `Sweep` frees
// `root` regardless of them, so `end` can still be read when the frames are gone.
struct Run {
    int holders = 0;
    std::optional<Routine> root;
    std::coroutine_handle<> root_handle;
    Frame* frame = nullptr;          // of the root
    std::coroutine_handle<> resume;  // the innermost frame, which goes on when the run is woken
    unsigned ticket = 0;             // grows with every wait, so that older places no longer count
    std::optional<RoutineEnd> end;
    std::exception_ptr error;
    std::vector<Place> waiting;  // for this run's end
    RoutineHost* host = nullptr;
    Run *previous = nullptr, *next = nullptr;  // in the host's chain
};

void Retain(Run* run) {
    ++run->holders;
}
void Release(Run* run) {
    if (--run->holders == 0) delete run;
}

// Takes the ticket that `Wait::Suspend` has just raised. A place made with ticket 5 stops counting
// when the next wait makes it 6, so waking it twice resumes the routine once.
Place::Place(Run& r) : run(&r), ticket(r.ticket) {}
bool Place::Counts() const {
    return !run.Get()->end && run.Get()->ticket == ticket;
}

// Passes control straight to the frame that awaits this one. A root has none, and the no-op
// coroutine then returns control to `Routines::Resume`.
std::coroutine_handle<> Frame::End(Frame& frame) noexcept {
    return frame.awaiting ? frame.awaiting : std::noop_coroutine();
}

std::coroutine_handle<> Enter(Frame& outer, std::coroutine_handle<> outerHandle, Frame& inner,
                              std::coroutine_handle<> innerHandle) {
    if (outer.run->end) return std::noop_coroutine();
    inner.run = outer.run;
    inner.awaiting = outerHandle;
    return innerHandle;
}

}  // namespace routine_detail

using routine_detail::Place;
using routine_detail::Run;
using routine_detail::RunPtr;

bool Wait::Suspend(routine_detail::Frame& frame, std::coroutine_handle<> handle) {
    Run& run = *frame.run;
    if (run.end) return true;  // stopped in this very step: it waits here until it is freed
    run.resume = handle;
    // Must grow before `Begin`, which makes its place with the new number.
    ++run.ticket;
    // `Begin` may itself get this run stopped, through a condition or a child's first step. The
    // routine must then stay suspended even if the answer was false.
    return Begin(run) || run.end;
}

// ---- handles and hosts

bool RoutineHandle::IsRunning() const {
    return _run && !_run.Get()->end;
}
std::optional<RoutineEnd> RoutineHandle::End() const {
    return _run ? _run.Get()->end : RoutineEnd::Finished;
}
void RoutineHandle::Stop() const {
    if (IsRunning()) Routines::End(*_run.Get(), RoutineEnd::Stopped);
}

RoutineHandle RoutineHost::Start(Routine routine) {
    RunPtr run(new routine_detail::Run);
    routine_detail::Run& r = *run.Get();
    r.resume = r.root_handle = routine._frame;
    r.frame = &routine._frame.promise();
    r.frame->run = &r;
    r.root.emplace(std::move(routine));
    // Counted and chained before the first step, because a routine that finishes within it goes
    // through `End`, which undoes both.
    ++Routines::Get()._count;
    r.host = this;
    r.next = _first;
    if (_first) _first->previous = &r;
    _first = &r;
    routine_detail::Retain(&r);  // the chain's hold, let go of when the run ends
    if (CanRunRoutines())
        Routines::Resume(r);
    else
        Routines::End(r, RoutineEnd::Stopped);
    return RoutineHandle(run);
}

void RoutineHost::StopAll() {
    while (_first) Routines::End(*_first, RoutineEnd::Stopped);
}

// Files the place with the awaited run, from where `Routines::End` wakes it. For a run that has
// ended, false lets the waiting routine read the result at once.
bool EndWait::Begin(Run& waiting) {
    if (!handle.IsRunning()) return false;
    handle._run.Get()->waiting.emplace_back(waiting);
    return true;
}

RunWait::RunWait(RoutineHost* h, Routine r) : host(h), child(std::move(r)) {}
bool RunWait::Begin(Run& waiting) {
    if (!host) return false;
    began = true;
    handle = host->Start(std::move(child));
    return EndWait(handle).Begin(waiting);
}

// ---- the application's routines

Routines::~Routines() {
    Sweep();
    assert(_count == 0 && "hosts must end before the routines do");
}

void Routines::Resume(Run& run) {
    // The step may drop every other hold on the run, which is still read afterwards.
    RunPtr hold(&run);
    run.resume.resume();
    // A routine stopped during its own step has been through `End` already and must not go there
    // twice.
    if (run.end || !run.root_handle.done()) return;
    run.error = run.frame->error;
    End(run, run.error ? RoutineEnd::Failed : RoutineEnd::Finished);
}

void Routines::End(Run& run, RoutineEnd end) {
    run.end = end;
    (run.previous ? run.previous->next : run.host->_first) = run.next;
    if (run.next) run.next->previous = run.previous;
    run.host = nullptr;

    Routines& routines = Get();
    if (end == RoutineEnd::Failed && run.waiting.empty()) {
        try {
            std::rethrow_exception(run.error);
        } catch (const std::exception& e) {
            Log::Error("a routine failed: {}", e.what());
        } catch (...) {
            Log::Error("a routine failed");
        }
    }
    for (Place& place : std::exchange(run.waiting, {})) routines.Wake(std::move(place));
    // Takes a hold before the chain's is released, so that the run and its frames last until
    // `Sweep`.
    routines._ended.emplace_back(&run);
    routine_detail::Release(&run);
    --routines._count;
}

void Routines::ResumeAll(std::vector<Place>& turn) {
    for (std::size_t i = 0; i < turn.size(); ++i)
        if (turn[i].Counts()) Resume(*turn[i].run.Get());
    turn.clear();
}

void Routines::CollectDue(std::vector<Sleeper>& sleepers, double now) {
    // `Sleeper::operator<` is reversed, so the front is the earliest. With sleepers due at 1.0,
    // 1.5 and 3.0 and `now` at 2.0, the first two are taken in that order.
    while (!sleepers.empty() && sleepers.front().due <= now) {
        std::pop_heap(sleepers.begin(), sleepers.end());
        _turn.push_back(std::move(sleepers.back().place));
        sleepers.pop_back();
    }
}

void Routines::Step() {
    _turn.swap(_woken);
    _turn.insert(_turn.end(), std::make_move_iterator(_next.begin()), std::make_move_iterator(_next.end()));
    _next.clear();
    CollectDue(_gameSleepers, Clock::Get().GameTime());
    CollectDue(_realSleepers, Clock::Get().RealTime());
    // Loops by index, because a condition may call code that changes the list.
    for (std::size_t i = 0; i < _conditions.size(); ++i) {
        if (!_conditions[i].place.Counts() || !(*_conditions[i].holds)()) continue;
        // Copied, not moved: the clean-up after the turn still asks this entry whether it counts.
        _turn.push_back(_conditions[i].place);
    }
    ResumeAll(_turn);
    std::erase_if(_conditions, [](const Condition& condition) { return !condition.place.Counts(); });
    // Resumes routines in the same frame in which the routine that they waited for has ended.
    while (!_woken.empty()) {
        _turn.swap(_woken);
        ResumeAll(_turn);
    }
}

void Routines::EndOfFrame() {
    // The swap empties the list first, so a routine that waits for the end of the frame again gets
    // its turn in the next one.
    _turn.swap(_endOfFrame);
    ResumeAll(_turn);
}

void Routines::Sweep() {
    // Freeing a routine may stop further routines, which are freed in the same sweep.
    while (!_ended.empty()) {
        _sweeping.swap(_ended);
        for (RunPtr& run : _sweeping) run.Get()->root.reset();
        _sweeping.clear();
    }
}

// ---- the waits

bool NextFrameWait::Begin(Run& run) {
    Routines& routines = Routines::Get();
    (atEndOfFrame ? routines._endOfFrame : routines._next).emplace_back(run);
    return true;
}

bool TimedWait::Begin(Run& run) {
    Routines& routines = Routines::Get();
    auto& sleepers = real ? routines._realSleepers : routines._gameSleepers;
    const double now = real ? Clock::Get().RealTime() : Clock::Get().GameTime();
    sleepers.push_back({now + seconds, ++routines._order, Place(run)});
    std::push_heap(sleepers.begin(), sleepers.end());
    return true;
}

bool UntilWait::Begin(Run& run) {
    if (condition()) return false;
    // Points into the wait object, which lives in the suspended coroutine. `Step` therefore checks
    // that the place counts before it calls the condition.
    Routines::Get()._conditions.push_back({&condition, Place(run)});
    return true;
}
