#pragma once
#include <concepts>
#include <exception>
#include <utility>

/// Shows the player what went wrong: one window for each kind of failure, over everything else.
class ExceptionHandlerSystem {
public:
    /// Opens the window for a failure, behind which the game goes on. For failures that stop what is under way see
    /// `EntryPoint::ExceptionHandler`.
    static void ErrorHandling(std::exception_ptr exception);
    /// Opens the window for a failure that has not been thrown: `ErrorHandling(BanException())`.
    template <class E>
    requires std::derived_from<E, std::exception>
    static void ErrorHandling(E exception) { ErrorHandling(std::make_exception_ptr(std::move(exception))); }

    static bool IsWindowOpen();
};
