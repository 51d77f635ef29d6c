#pragma once
#include "ui/framework/windows/window_manager.h"

/// Keeps one window's failure from stopping the others.
namespace WindowErrorsController {

/// True when the requested window may open, since it is *not* open yet. Otherwise that is logged.
bool IsWindowAlreadyOpened(const WindowQueue& request);
/// Opens the requested window. One that fails to open is logged and closed.
Routine SafeOpenWindow(const WindowQueue& request);

}  // namespace WindowErrorsController
