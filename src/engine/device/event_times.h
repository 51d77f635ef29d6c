#pragma once
#include <cstdint>
#include <optional>

union SDL_Event;

/// Tells when the player really did what the system reports. SDL stamps events when it gets them: on phones at once,
/// but under X11 only once a frame, and a short tap would last as long as a frame. So under X11 the display's own time
/// is used, which comes just before the event.
class EventTimes {
public:
    /// Makes SDL hand over the display's own messages too, which hold the display's times.
    static void Prepare();
    /// Returns when an event has happened, in the real time of the game's clock, which is `now` in this frame. Has to
    /// see all events, in their order.
    double Of(const SDL_Event& event, double now);

private:
    // How far three clocks are apart, in milliseconds: SDL's, the display's and the game's. The event that was fastest
    // on its way from one clock to the next tells that best.
    std::optional<std::uint32_t> _fromDisplay;
    std::optional<double> _toOurs;
    std::optional<std::uint32_t> _displayTime;  // the display's time of the next event, in SDL's time
};
