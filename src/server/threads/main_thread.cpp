/*
 * Other threads put callbacks into two lists under one lock, and a routine on the main thread
 * empties them after each short wait.
 */
#include "server/threads/main_thread.h"

#include "engine/core/log.h"

namespace {

void Post(std::mutex& lock, std::list<MainThread::Func>& calls, MainThread::Func func) {
    const std::lock_guard guard(lock);
    calls.push_back(std::move(func));
}

/// Runs all posted callbacks, and those that they post meanwhile.
void RunAll(std::mutex& lock, std::list<MainThread::Func>& calls) {
    for (;;) {
        std::list<MainThread::Func> first;
        {
            const std::lock_guard guard(lock);
            if (calls.empty()) return;
            // Moves one callback out under the lock and runs it after the lock is released, so a
            // callback can post others without a deadlock.
            first.splice(first.end(), calls, calls.begin());
        }
        try {
            first.front()();
        } catch (const std::exception& e) {
            // Logged here so that one failed callback stops neither the rest nor the routine.
            Log::Error("a call from another thread failed: {}", e.what());
        }
    }
}

}  // namespace

void MainThread::Call(Function func, std::any parameter) {
    // Binds the parameter, so that both lists hold the same type and share `RunAll`.
    auto call = [func = std::move(func), parameter = std::move(parameter)] { func(parameter); };
    Post(Instance()._lock, Instance()._calls, std::move(call));
}

void MainThread::Call(Func func) {
    Post(Instance()._lock, Instance()._functions, std::move(func));
}

Routine MainThread::Execute() {
    for (;;) {
        co_await Seconds(ExecutesDelay);
        RunAll(_lock, _calls);
        RunAll(_lock, _functions);
    }
}
