#pragma once
#include "engine/scene/component.h"

class IWindow;

/// Keeps a tutorial's blocks from trapping the player behind a window that no step knows of, such as an error or a
/// gift: that one stays in front and takes taps until it has closed.
class WindowGuard : public Watched {
public:
    WindowGuard();

    /// For a tutorial that begins: what is open already came unasked, too.
    void MindOpenWindows();

    /// It has been opened and is not on its way out.
    static bool IsOpen(const ComponentType& window);
    /// It is open, opening, closing or waiting to be opened.
    static bool IsAskedFor(const ComponentType& window);
    /// The main screen is there, and no window over it or on its way.
    static bool IsCityFree();
    /// Closes what a step of the main tutorial had opened when a new save ended it.
    static void CloseStepWindows();

private:
    static Routine KeepInFront(Ref<IWindow> window);
    RoutineHost _routines;
};
