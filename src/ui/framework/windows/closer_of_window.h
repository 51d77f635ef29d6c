#pragma once
#include <functional>

#include "ui/framework/windows/window.h"

/// Makes a callback that closes the window of `part`, for the end of an icon's flight. It does nothing once this
/// opening of the window is over, so a late landing never closes the next one.
inline std::function<void()> CloserOfWindow(const Component& part) {
    const Ref<IWindow> window = part.GetObject().GetAbove<IWindow>();
    return [window, id = window->Id()] {
        if (window && window->Id() == id && window->ActiveSelf()) window->CleanUp();
    };
}
