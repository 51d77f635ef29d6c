#pragma once
#include <cstdint>
#include <optional>

union SDL_Event;

/// Tells when the hand has done what the system reports, however busy the machine is. SDL stamps an event when it gets
/// it. On phones that is at once, but under X11 only once a frame, and a short tap would last as long as that. There the
/// display's own time comes just before the event.
class EventTimes {
public:
    /// Has SDL hand over the display's messages, too.
    static void Prepare();
    /// In the clock's real time, which is `now` in this frame. It has to see all events, in their order.
    double Of(const SDL_Event& event, double now);

private:
    // Three clocks, in milliseconds: SDL's, the display's and ours. How far they are apart is told by whatever was
    // fastest on its way from one to the other.
    std::optional<std::uint32_t> _fromDisplay;
    std::optional<double> _toOurs;
    std::optional<std::uint32_t> _displayTime;  // in SDL's time, of what comes next
};
