#pragma once
#include "ui/framework/windows/window_manager.h"

/// Keeps one window's failure from stopping the others.
namespace WindowErrorsController {

/// True when it may open: its window is *not* open. Otherwise the log hears of it.
bool IsWindowAlreadyOpened(const WindowQueue& request);
/// A window that fails to open is logged and closed.
Routine SafeOpenWindow(const WindowQueue& request);

}  // namespace WindowErrorsController
