#pragma once
#include <exception>
#include <functional>

#include "foundation/scene/singletons.h"

namespace CoroutineUtils {

/// Runs a routine and ends its failure here: `done` gets the failure, or null when all went well.
Routine Handling(Routine routine, std::function<void(std::exception_ptr)> done);
RoutineHandle HandlingCoroutine(RoutineHost& host, Routine routine, std::function<void(std::exception_ptr)> done);

}  // namespace CoroutineUtils

/// Where routines live that a failed load must not stop: see `SceneNavigator::CoroutineStarter`.
class CoroutineStarter : public Component {
public:
    /// In game time.
    RoutineHandle WaitCoroutine(std::function<void()> action, double delay);
};

/// Routines that stand or fall together: when a guarded one fails, all of this host are stopped.
class CoroutineManager : public HiddenSingleton<CoroutineManager> {
public:
    static RoutineHandle StartNewCoroutine(Routine routine) { return Instance().Start(std::move(routine)); }
    static void KillCoroutine(const RoutineHandle& routine) { routine.Stop(); }
    static RoutineHandle HandlingCoroutine(Routine routine, std::function<void()> exceptionHandler = {});
};
