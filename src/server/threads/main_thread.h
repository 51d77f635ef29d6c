#pragma once
#include <any>
#include <functional>
#include <list>
#include <mutex>

#include "engine/core/current.h"
#include "engine/scene/component.h"

/// Runs callbacks of other threads on the game's main thread, in the order in which they were posted, those with a
/// parameter first.
///
///     Scene::Get().Create("main thread").Add<MainThread>().Init();
///     MainThread::Call([] { ... });                                    // from anywhere while that object lives
class MainThread : public Component, public Current<MainThread> {
public:
    using Function = std::function<void(const std::any&)>;
    using Func = std::function<void()>;
    static constexpr double ExecutesDelay = 0.01;

    void Init() { Start(Execute()); }

    static void Call(Function func, std::any parameter);
    static void Call(Func func);

private:
    static MainThread& Instance() { return Current<MainThread>::Get(); }
    Routine Execute();

    std::mutex _lock;
    std::list<Func> _calls, _functions;  // callbacks with and without a parameter
};
