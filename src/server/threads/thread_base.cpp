/*
 * Runs a job on its own thread under a lock shared by all jobs; `_isDone` tells the waiting
 * routine of its end.
 */
#include "server/threads/thread_base.h"

void ThreadBase::Start() {
    // Joins the previous thread first: assigning to a `std::thread` that is still joinable ends
    // the program.
    Abort();
    _isDone = _isAborted = false;
    _failure = nullptr;
    _thread = std::thread([this] {
        const std::lock_guard guard(Locker);
        try {
            if (!_isAborted) ThreadFunction();
        } catch (...) {
            _failure = std::current_exception();
        }
        // Set last, so `_failure` is complete before `WaitFor` reads it.
        _isDone = true;
    });
}

void ThreadBase::Abort() {
    _isAborted = true;
    if (_thread.joinable()) _thread.join();
}

bool ThreadBase::Update() {
    if (!_isDone) return false;
    OnFinished();
    return true;
}

Routine ThreadBase::WaitFor() {
    while (!Update()) co_await NextFrame();
    if (_failure) std::rethrow_exception(_failure);
    if (++_currentInterval < ServerSendInterval) co_return;
    co_await OnServerSend();
    _currentInterval = 0;
}
