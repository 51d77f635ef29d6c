#pragma once

/// Marks a window as a message that slides by over whatever is open. It is never the topmost window and raises no
/// events: counters, close buttons and camera stay as the player needs them.
struct PassingWindow {
    virtual ~PassingWindow() = default;
};
