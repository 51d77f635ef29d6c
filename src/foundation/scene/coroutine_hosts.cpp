/*
 * Turns a routine's failure into a call of a callback, and starts routines on a host. The
 * manager's version builds on the general one: its callback logs the failure, stops the manager's
 * routines and then calls the caller's handler.
 */
#include "foundation/scene/coroutine_hosts.h"

#include "engine/core/log.h"

Routine CoroutineUtils::Handling(Routine routine, std::function<void(std::exception_ptr)> done) {
    std::exception_ptr failure;
    try {
        co_await std::move(routine);
    } catch (...) {
        failure = std::current_exception();
    }
    // Called after the catch block has ended, so an exception from `done` itself is not caught
    // here.
    if (done) done(failure);
}

RoutineHandle CoroutineUtils::HandlingCoroutine(RoutineHost& host, Routine routine,
                                                std::function<void(std::exception_ptr)> done) {
    return host.Start(Handling(std::move(routine), std::move(done)));
}

namespace {
Routine WaitAndDo(std::function<void()> action, double delay) {
    co_await Seconds(delay);
    if (action) action();
}
}  // namespace

RoutineHandle CoroutineStarter::WaitCoroutine(std::function<void()> action, double delay) {
    return Start(WaitAndDo(std::move(action), delay));
}

RoutineHandle CoroutineManager::HandlingCoroutine(Routine routine, std::function<void()> exceptionHandler) {
    auto done = [exceptionHandler = std::move(exceptionHandler)](std::exception_ptr failure) {
        if (!failure) return;
        try {
            std::rethrow_exception(failure);
        } catch (const std::exception& e) {
            Log::Error("{}", e.what());
        }
        // Comes before the handler, so that routines which the handler starts on this host are not
        // stopped with the old ones.
        Instance().StopAll();
        if (exceptionHandler) exceptionHandler();
    };
    return CoroutineUtils::HandlingCoroutine(Instance(), std::move(routine), std::move(done));
}
