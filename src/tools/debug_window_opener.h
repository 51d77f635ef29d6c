#pragma once
#include <string>
#include <vector>

/// Lets a developer open any window from the console, without its parameters.
namespace DebugWindowOpener {

/// The names of all windows of the game, as the console lists them. A window's value is its position there.
std::vector<std::string> WindowNames();
/// Opens the window at this position in the console's list once no other window is in the way, or logs why not. Does
/// nothing for a position without a window.
void OpenWindow(int operationWindow);

}  // namespace DebugWindowOpener
