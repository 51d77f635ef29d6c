#pragma once
#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <stdexcept>
#include <utility>
#include <vector>

#include "engine/core/current.h"
#include "engine/core/ref.h"

/// Routines: functions that wait without holding up the game. See `Task` and `RoutineHost`.
///
/// Rules that g++ 12 and the lifetime of frames ask for: parameters by value; never a capturing lambda as a coroutine;
/// what is awaited is made by a function, never by braces; its answer goes into a local variable, not into a member; a
/// lambda with captures gets a name on the line before; never a reference kept across a wait, use `Ref`.

enum class RoutineEnd { Finished, Failed, Stopped };

class RoutineHost;
class Routines;
struct EndWait;

namespace routine_detail {
struct Run;
struct Frame;

void Retain(Run*);
void Release(Run*);

/// Holds one started routine with everything it awaits: a row of coroutine frames, of which the innermost runs.
class RunPtr {
public:
    RunPtr() = default;
    explicit RunPtr(Run* run) : _run(run) {
        if (run) Retain(run);
    }
    RunPtr(const RunPtr& other) : RunPtr(other._run) {}
    RunPtr(RunPtr&& other) noexcept : _run(std::exchange(other._run, nullptr)) {}
    RunPtr& operator=(RunPtr other) noexcept {
        std::swap(_run, other._run);
        return *this;
    }
    ~RunPtr() {
        if (_run) Release(_run);
    }
    Run* Get() const { return _run; }
    explicit operator bool() const { return _run; }

private:
    Run* _run = nullptr;
};

/// A routine's place in a waiting line, which counts only while the routine still waits there.
struct Place {
    explicit Place(Run& run);
    bool Counts() const;
    RunPtr run;
    unsigned ticket;
};

/// Base class of the C++ promises of all routines, whatever the type of their results.
struct Frame {
    Run* run = nullptr;                // which started routine this frame belongs to; none until it first runs
    std::coroutine_handle<> awaiting;  // the frame that waits for this one's end
    std::exception_ptr error;

    std::suspend_always initial_suspend() const noexcept { return {}; }
    struct Final {
        bool await_ready() const noexcept { return false; }
        template <class Promise>
        std::coroutine_handle<> await_suspend(std::coroutine_handle<Promise> self) const noexcept {
            return End(self.promise());
        }
        void await_resume() const noexcept {}
    };
    Final final_suspend() const noexcept { return {}; }
    void unhandled_exception() { error = std::current_exception(); }
    static std::coroutine_handle<> End(Frame& frame) noexcept;
};

/// Begins the routine `inner`, which `outer` awaits; nothing of it runs when `outer` was stopped meanwhile.
std::coroutine_handle<> Enter(Frame& outer, std::coroutine_handle<> outerHandle, Frame& inner,
                              std::coroutine_handle<> innerHandle);

template <class T>
struct Promise : Frame {
    std::optional<T> value;
    template <class U>
    void return_value(U&& result) {
        value.emplace(std::forward<U>(result));
    }
    T Take() { return std::move(*value); }
};
template <>
struct Promise<void> : Frame {
    void return_void() const {}
    void Take() const {}
};
}  // namespace routine_detail

/// A piece of work that may wait, with a result of type `T`. Nothing of it runs until it is awaited or started on a
/// host.
template <class T = void>
class [[nodiscard]] Task {
public:
    struct promise_type : routine_detail::Promise<T> {
        Task get_return_object() { return Task(std::coroutine_handle<promise_type>::from_promise(*this)); }
    };

    Task(Task&& other) noexcept : _frame(std::exchange(other._frame, nullptr)) {}
    Task& operator=(Task&& other) noexcept {
        std::swap(_frame, other._frame);
        return *this;
    }
    ~Task() {
        if (_frame) _frame.destroy();
    }

    /// Runs a child routine inside the one that awaits it by `co_await child`, which also gets the child's exception.
    struct Awaiter {
        std::coroutine_handle<promise_type> child;
        bool await_ready() const noexcept { return false; }
        template <class Outer>
        std::coroutine_handle<> await_suspend(std::coroutine_handle<Outer> outer) {
            return routine_detail::Enter(outer.promise(), outer, child.promise(), child);
        }
        T await_resume() {
            if (child.promise().error) std::rethrow_exception(child.promise().error);
            return child.promise().Take();
        }
    };
    Awaiter operator co_await() && noexcept { return Awaiter{_frame}; }

private:
    friend class RoutineHost;
    explicit Task(std::coroutine_handle<promise_type> frame) : _frame(frame) {}
    std::coroutine_handle<promise_type> _frame;
};
using Routine = Task<void>;

/// Base class of everything that a started routine can wait for. `Begin` arranges that the routine is woken.
class Wait {
public:
    bool await_ready() const noexcept { return false; }
    template <class Promise>
    bool await_suspend(std::coroutine_handle<Promise> frame) {
        return Suspend(frame.promise(), frame);
    }
    void await_resume() const noexcept {}

protected:
    Wait() = default;
    virtual ~Wait() = default;
    /// Begins the wait, which must wake the routine later through `Routines::Wake`, or answer false to let it go on at
    /// once.
    virtual bool Begin(routine_detail::Run& run) = 0;

private:
    bool Suspend(routine_detail::Frame& frame, std::coroutine_handle<> handle);
};

/// A handle to a started routine. It may outlive the routine, which then reads as ended; dropping the handle stops
/// nothing.
class RoutineHandle {
public:
    RoutineHandle() = default;
    bool IsRunning() const;
    /// How the routine ended; no value while it runs, and Finished for an empty handle.
    std::optional<RoutineEnd> End() const;
    /// Stops the routine. Harmless when it has ended; a routine that stops itself runs on to its next wait.
    void Stop() const;

    /// Waits until the routine has ended in any way and answers how.
    EndWait operator co_await() const;

private:
    friend class Routines;
    friend class RoutineHost;
    friend struct EndWait;
    explicit RoutineHandle(routine_detail::RunPtr run) : _run(std::move(run)) {}
    routine_detail::RunPtr _run;
};

struct EndWait final : Wait {
    explicit EndWait(RoutineHandle h) : handle(std::move(h)) {}
    RoutineEnd await_resume() const { return handle.End().value_or(RoutineEnd::Stopped); }
    bool Begin(routine_detail::Run& waiting) override;
    RoutineHandle handle;
};
inline EndWait RoutineHandle::operator co_await() const {
    return EndWait(*this);
}

/// Starts a routine on a given host when the wait begins, and waits for the routine's end.
struct RunWait final : Wait {
    RunWait(RoutineHost* h, Routine r);
    RoutineEnd await_resume() const { return began ? *handle.End() : RoutineEnd::Stopped; }
    bool Begin(routine_detail::Run& waiting) override;
    Ref<RoutineHost> host;
    Routine child;
    RoutineHandle handle;
    bool began = false;  // false when the host was gone
};

/// Base class of everything on which routines run. They end when their host is destroyed or stopped; a component's also
/// when it is switched off or its object goes inactive.
class RoutineHost : public Watched {
public:
    ~RoutineHost() override { StopAll(); }

    /// Starts a routine and runs it up to its first wait, inside this call. A failure that nobody awaits is logged.
    RoutineHandle Start(Routine routine);
    /// `co_await host.Run(child)`: like awaiting `host.Start(child)`, but the child begins only when the wait does, so
    /// a routine that was stopped in this very step no longer starts it.
    RunWait Run(Routine routine) { return RunWait(this, std::move(routine)); }
    void StopAll();

protected:
    /// False while routines that are started on this host would end at once.
    virtual bool CanRunRoutines() const { return true; }

private:
    friend class Routines;
    friend struct routine_detail::Run;
    routine_detail::Run* _first = nullptr;  // a chain of this host's runs, the newest first
};

/// Runs all routines of the application; sleeping ones cost nothing.
class Routines : public Current<Routines> {
public:
    Routines() = default;
    ~Routines();

    /// Runs each due routine up to its next wait; called by the frame loop.
    void Step();
    void EndOfFrame();
    /// Frees the routines that have ended: not in `Step`, because a routine may be stopped from inside itself.
    void Sweep();

    int Count() const { return _count; }

    /// Resumes the routine that waits at this place: in this frame if its routines are still to come or running, else
    /// in the next.
    void Wake(routine_detail::Place place) { _woken.push_back(std::move(place)); }

private:
    friend class RoutineHost;
    friend class RoutineHandle;
    friend struct NextFrameWait;
    friend struct TimedWait;
    friend struct UntilWait;
    using Place = routine_detail::Place;

    struct Sleeper {
        double due;
        std::uint64_t order;
        Place place;
        bool operator<(const Sleeper& o) const { return due != o.due ? due > o.due : order > o.order; }
    };
    struct Condition {
        const std::function<bool()>* holds;
        Place place;
    };

    static void Resume(routine_detail::Run& run);
    static void End(routine_detail::Run& run, RoutineEnd end);
    static void ResumeAll(std::vector<Place>& turn);
    void CollectDue(std::vector<Sleeper>& sleepers, double now);

    std::vector<Place> _next, _woken, _endOfFrame, _turn;
    std::vector<Condition> _conditions;
    std::vector<Sleeper> _gameSleepers, _realSleepers;  // heaps
    std::vector<routine_detail::RunPtr> _ended, _sweeping;
    std::uint64_t _order = 0;
    int _count = 0;
};

// ---- the waits

struct NextFrameWait final : Wait {
    explicit NextFrameWait(bool atEnd) : atEndOfFrame(atEnd) {}
    bool Begin(routine_detail::Run& run) override;
    bool atEndOfFrame;
};
struct TimedWait final : Wait {
    TimedWait(double s, bool isReal) : seconds(s), real(isReal) {}
    bool Begin(routine_detail::Run& run) override;
    double seconds;
    bool real;
};
struct UntilWait final : Wait {
    explicit UntilWait(std::function<bool()> c) : condition(std::move(c)) {}
    bool Begin(routine_detail::Run& run) override;
    std::function<bool()> condition;
};

inline NextFrameWait NextFrame() {
    return NextFrameWait(false);
}
/// Waits for the end of this frame: after motion, before destroyed objects go and records are written.
inline NextFrameWait EndOfFrame() {
    return NextFrameWait(true);
}
inline TimedWait Seconds(double gameSeconds) {
    return TimedWait(gameSeconds, false);
}
inline TimedWait RealSeconds(double seconds) {
    return TimedWait(seconds, true);
}
/// Waits until a condition holds, asked at once and then once a frame.
inline UntilWait Until(std::function<bool()> condition) {
    return UntilWait(std::move(condition));
}

/// A result that something outside of routines will bring: a transfer, a window's answer. Set it once; any number of
/// routines may await it.
template <class T>
class Promised : public Watched {
public:
    void Set(T value) {
        if (_value) return;
        _value = std::move(value);
        for (auto& place : std::exchange(_waiting, {})) Routines::Get().Wake(std::move(place));
    }
    bool IsSet() const { return _value.has_value(); }
    const T& Value() const { return *_value; }

    auto Result() {
        struct Awaiter final : Wait {
            explicit Awaiter(Promised* p) : promised(p) {}
            T await_resume() const {
                if (!promised) throw std::runtime_error("what was awaited is gone");
                return promised->Value();
            }
            bool Begin(routine_detail::Run& run) override {
                if (!promised || promised->IsSet()) return false;
                promised->_waiting.emplace_back(run);
                return true;
            }
            Ref<Promised> promised;
        };
        return Awaiter(this);
    }

private:
    std::optional<T> _value;
    std::vector<routine_detail::Place> _waiting;
};
