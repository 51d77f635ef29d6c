#pragma once
#include <span>
#include <string_view>

/// Lets a developer open any window from the console, without its parameters.
namespace DebugWindowOpener {

/// What the console offers; a window's value is its position here.
std::span<const std::string_view> WindowNames();
/// Queues the window, or logs why not. A value that names none does nothing.
void OpenWindow(int operationWindow);

}  // namespace DebugWindowOpener
