#pragma once
#include <atomic>
#include <condition_variable>
#include <deque>
#include <memory>
#include <mutex>
#include <optional>
#include <thread>
#include <type_traits>
#include <vector>

#include "engine/core/current.h"
#include "engine/scene/routine.h"

template <class Work>
class BackgroundCall;

/// Runs work on other threads than the main one: reading, unpacking and decoding, which would hold up a frame.
///
///     auto decode = [file] { return DecodePicture(file); };   // a name of its own: see the rules for routines
///     Picture picture = co_await Background::Run(decode);
///
/// The work gets copies of all it needs and touches nothing of the game; its result or exception arrives in the routine
/// that awaits it, on the main thread. With a stepped clock the next frame waits for the work, so that results come in
/// the same frame and order every time.
class Background : public Current<Background> {
public:
    explicit Background(int threads = 0);  // 0: as many as the machine has to spare
    ~Background();

    template <class Work>
    static BackgroundCall<Work> Run(Work work) {
        return BackgroundCall<Work>(std::move(work));
    }

    /// Called by the frame loop, before routines: hands finished work to the routines that wait for it.
    void Poll();

private:
    template <class Work>
    friend class BackgroundCall;

    struct Job : Watched {
        virtual void Do() noexcept = 0;
        std::atomic<bool> isDone = false;
        std::atomic<bool> isWanted = true;
        std::vector<routine_detail::Place> waiting;
    };
    template <class Work>
    struct JobFor final : Job {
        using Result = std::invoke_result_t<Work&>;
        explicit JobFor(Work w) : work(std::move(w)) {}
        void Do() noexcept override {
            try {
                if constexpr (std::is_void_v<Result>)
                    work();
                else
                    result.emplace(work());
            } catch (...) {
                error = std::current_exception();
            }
        }
        Work work;
        std::optional<std::conditional_t<std::is_void_v<Result>, bool, Result>> result;
        std::exception_ptr error;
    };

    void Begin(std::unique_ptr<Job> job);
    void Serve();

    std::vector<std::unique_ptr<Job>> _jobs;  // in the order of their calls
    std::vector<std::thread> _threads;
    std::mutex _mutex;
    std::condition_variable _wakeThread, _wakeMain;
    std::deque<Job*> _queue;
    bool _isEnding = false;
};

/// Work in the background that a routine can await once. When the routine ends first, the result is thrown away.
template <class Work>
class BackgroundCall final : public Wait {
    using Job = Background::JobFor<Work>;

public:
    explicit BackgroundCall(Work work) : _unsent(std::make_unique<Job>(std::move(work))) {}
    BackgroundCall(const BackgroundCall&) = delete;
    ~BackgroundCall() override {
        if (_job) _job->isWanted = false;
    }

    typename Job::Result await_resume() {
        if (!_job) throw std::runtime_error("work in the background was given up");
        if (_job->error) std::rethrow_exception(_job->error);
        if constexpr (!std::is_void_v<typename Job::Result>) return std::move(*_job->result);
    }

private:
    bool Begin(routine_detail::Run& run) override {
        _job = _unsent.get();
        _job->waiting.emplace_back(run);
        Background::Get().Begin(std::move(_unsent));
        return true;
    }

    std::unique_ptr<Job> _unsent;
    Ref<Job> _job;
};
