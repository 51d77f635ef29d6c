#pragma once
#include <atomic>
#include <exception>
#include <mutex>
#include <thread>

#include "engine/scene/routine.h"

/// A job on a thread of its own, for which a routine of the game waits:
///
///     class Packing : public ThreadBase { void ThreadFunction() override { ... } };
///     packing.Start();
///     co_await packing.WaitFor();
///
/// Jobs of all kinds run one at a time. Single pieces of work are better off with `Background`.
class ThreadBase {
public:
    static constexpr int ServerSendInterval = 5;

    virtual ~ThreadBase() { Abort(); }
    /// Starts the job, which may be started again after it has ended.
    virtual void Start();
    /// Asks the job to stop and waits for its end: deriving classes call it before they destroy what the job uses.
    virtual void Abort();

    bool IsDone() const { return _isDone; }
    /// Waits for the job, and throws what it has thrown.
    Routine WaitFor();

protected:
    /// Does the work of the job, on a thread of its own. Has to look at `IsAborted` from time to time.
    virtual void ThreadFunction() {}
    /// Called on the main thread when the job is done.
    virtual void OnFinished() {}
    /// Called after every fifth run of the job.
    virtual Routine OnServerSend() { co_return; }
    virtual bool Update();

    bool IsAborted() const { return _isAborted; }

private:
    static inline std::mutex Locker;
    std::atomic<bool> _isDone = false, _isAborted = false;
    std::exception_ptr _failure;
    std::thread _thread;
    int _currentInterval = 0;
};
