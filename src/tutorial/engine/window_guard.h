#pragma once
#include "engine/scene/component.h"

class IWindow;

/// Keeps a tutorial, which blocks most taps, from trapping the player behind a window that none of its steps knows of,
/// such as an error or a gift: the window stays in front and takes taps until it has closed.
class WindowGuard : public Watched {
public:
    WindowGuard();

    /// Keeps the windows in front that are open when a tutorial begins, and that no step knows of.
    void MindOpenWindows();

    /// True while the window is open and not closing.
    static bool IsOpen(const ComponentType& window);
    /// True while the window is open, opening, closing or waiting to be opened.
    static bool IsAskedFor(const ComponentType& window);
    /// True when the main screen is open, with no window over it or waiting to be opened.
    static bool IsCityFree();
    /// Closes the windows that a tutorial's steps have opened, when a dead end or a new save has ended the tutorial.
    static void CloseStepWindows();

private:
    static Routine KeepInFront(Ref<IWindow> window);
    RoutineHost _routines;
};
