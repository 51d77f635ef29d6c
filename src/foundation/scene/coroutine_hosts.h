#pragma once
#include <exception>
#include <functional>

#include "foundation/scene/singletons.h"

namespace CoroutineUtils {

/// Runs a routine and catches its failure: `done` gets the exception, or null when all went well.
Routine Handling(Routine routine, std::function<void(std::exception_ptr)> done);
RoutineHandle HandlingCoroutine(RoutineHost& host, Routine routine, std::function<void(std::exception_ptr)> done);

}  // namespace CoroutineUtils

/// Hosts the routines that a failed load must not stop: see `SceneNavigator::CoroutineStarter`.
class CoroutineStarter : public Component {
public:
    /// Runs the action after `delay` seconds of game time.
    RoutineHandle WaitCoroutine(std::function<void()> action, double delay);
};

/// Hosts routines that are all stopped when one that was started with `HandlingCoroutine` fails.
class CoroutineManager : public HiddenSingleton<CoroutineManager> {
public:
    static RoutineHandle StartNewCoroutine(Routine routine) { return Instance().Start(std::move(routine)); }
    static void KillCoroutine(const RoutineHandle& routine) { routine.Stop(); }
    static RoutineHandle HandlingCoroutine(Routine routine, std::function<void()> exceptionHandler = {});
};
