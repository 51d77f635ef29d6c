#include "ui/framework/windows/window_errors_controller.h"

#include "engine/core/log.h"

bool WindowErrorsController::IsWindowAlreadyOpened(const WindowQueue& request) {
    if (!request.Window->ActiveInHierarchy()) return true;
    Log::Info("Окно {0} уже открыто.", request.Type->name);
    return false;
}

Routine WindowErrorsController::SafeOpenWindow(const WindowQueue& request) {
    const Ref<IWindow> window = request.Window;
    try {
        co_await window->BaseInitialize(request.Id, request.Params.get());
        // Shows the window only if it is still open: it may have had nothing to show, or been closed meanwhile.
        if (window && window->ActiveInHierarchy() && !window->IsClosing()) window->Show();
        co_return;
    } catch (const std::exception& e) {
        Log::Error("<color=yellow>{0}</color>  <color=red>{1} </color>", request.Type->name, e.what());
    }
    if (window) window->CleanUp();
}
