#pragma once
#include <algorithm>

#include "ui/framework/windows/window_manager.h"

/// Closes a window, takes it out of the queue, or stops its opening: for a window that shows something about to change
/// or to go.
template <class T>
void DismissWindow() {
    WindowManager::RemoveWindowFromQueue(TypeOfComponent<T>());
    T* window = WindowManager::Get<T>();
    if (!window) return;
    const auto isIt = [](const auto& request) { return request->template Is<T>(); };
    if (window->ActiveInHierarchy() || std::ranges::any_of(WindowManager::OpenedWindows(), isIt)) window->CleanUp();
}
