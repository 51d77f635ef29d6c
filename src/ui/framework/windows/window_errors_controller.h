#pragma once
#include "ui/framework/windows/window_manager.h"

/// Keeps one window's failure from stopping the others.
namespace WindowErrorsController {

/// True when the requested window is *not* open yet, and so may be opened. One that is open already is logged.
bool IsWindowAlreadyOpened(const WindowQueue& request);
/// Opens the requested window. One that fails to open is logged and closed.
Routine SafeOpenWindow(const WindowQueue& request);

}  // namespace WindowErrorsController
