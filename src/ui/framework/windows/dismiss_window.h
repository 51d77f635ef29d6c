#pragma once
#include "ui/framework/windows/window_manager.h"

/// Closes a window, or takes it out of the queue: for one that shows what is about to change or to go.
template <class T>
void DismissWindow() {
    WindowManager::RemoveWindowFromQueue(TypeOfComponent<T>());
    if (WindowManager::IsWindowOpen<T>()) WindowManager::Get<T>()->CleanUp();
}
