#pragma once
#include <concepts>
#include <exception>
#include <utility>

/// Shows the player what went wrong: one window for each kind of failure, over everything else.
class ExceptionHandlerSystem {
public:
    /// Stops nothing: the game goes on behind the window. For failures that end what is under way see
    /// `EntryPoint::ExceptionHandler`.
    static void ErrorHandling(std::exception_ptr exception);
    /// For failures that are reported without having been thrown: `ErrorHandling(BanException())`.
    template <class E>
    requires std::derived_from<E, std::exception>
    static void ErrorHandling(E exception) { ErrorHandling(std::make_exception_ptr(std::move(exception))); }

    /// Whether one of its windows is open now.
    static bool IsWindowOpen();
};
