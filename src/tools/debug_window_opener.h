#pragma once
#include <string>
#include <vector>

/// Lets a developer open any window from the console, without its parameters.
namespace DebugWindowOpener {

/// What the console offers; a window's value is its position here. Every window of the game is among them.
std::vector<std::string> WindowNames();
/// Queues the window, or logs why not. A value that names none does nothing.
void OpenWindow(int operationWindow);

}  // namespace DebugWindowOpener
