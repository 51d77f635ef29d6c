#pragma once

/// A window that also derives from this is a message that slides by over whatever is open. It is never the topmost one,
/// and nobody hears of it: counters, crosses and camera stay as the player needs them.
struct PassingWindow {
    virtual ~PassingWindow() = default;
};
