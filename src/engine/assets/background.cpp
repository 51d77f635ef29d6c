/*
 * Runs jobs on a few worker threads and brings their results back to the main thread. Begin stores
 * each job in _jobs and queues a bare pointer to it, Serve does the work without holding the lock,
 * and Poll wakes the waiting routines and drops finished jobs that nobody wants. The worker
 * threads never touch _jobs; what they share with the main thread is the queue and the flags.
 */
#include "engine/assets/background.h"

#include <algorithm>

#include "engine/core/clock.h"

Background::Background(int threads) {
    // With 8 cores, 7 is cut to 4 threads; an unknown count reads as 0, and -1 is raised to 1.
    if (threads <= 0) threads = std::clamp(int(std::thread::hardware_concurrency()) - 1, 1, 4);
    for (int i = 0; i < threads; ++i) _threads.emplace_back([this] { Serve(); });
}

Background::~Background() {
    {
        std::lock_guard lock(_mutex);
        _isEnding = true;
        _queue.clear();
    }
    _wakeThread.notify_all();
    for (std::thread& thread : _threads) thread.join();
}

void Background::Begin(std::unique_ptr<Job> job) {
    {
        std::lock_guard lock(_mutex);
        _queue.push_back(job.get());
    }
    _jobs.push_back(std::move(job));
    _wakeThread.notify_one();
}

void Background::Serve() {
    std::unique_lock lock(_mutex);
    while (true) {
        _wakeThread.wait(lock, [this] { return _isEnding || !_queue.empty(); });
        if (_isEnding) return;
        Job& job = *_queue.front();
        _queue.pop_front();
        lock.unlock();
        if (job.isWanted) job.Do();
        lock.lock();
        // Set under the lock, so that Poll cannot miss the wake-up between its check and its wait.
        // Skipped jobs are marked too, or Poll would never remove them.
        job.isDone = true;
        _wakeMain.notify_one();
    }
}

void Background::Poll() {
    if (_jobs.empty()) return;
    if (!Clock::Get().IsLive()) {
        std::unique_lock lock(_mutex);
        _wakeMain.wait(
            lock, [this] { return std::ranges::all_of(_jobs, [](const auto& job) { return bool(job->isDone); }); });
    }
    for (const auto& job : _jobs)
        if (job->isDone)
            for (auto& place : std::exchange(job->waiting, {})) Routines::Get().Wake(std::move(place));
    // Removes finished work from the list once the routine that awaits it has taken the result, or is gone.
    std::erase_if(_jobs, [](const auto& job) { return job->isDone && !job->isWanted; });
}
