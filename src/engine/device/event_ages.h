#pragma once
#include <cstdint>
#include <optional>

union SDL_Event;

/// Tells how long ago the hand has done what the system reports. SDL stamps an event when it gets it. On phones that is
/// at once, but under X11 only once a frame, and a short tap would last as long as that. There the display's own time
/// comes just before the event.
class EventAges {
public:
    /// Has SDL hand over the display's messages, too.
    static void Prepare();
    /// In seconds. It has to see all events, in their order.
    double Of(const SDL_Event& event);

private:
    std::optional<std::uint32_t> _displayAge;  // of what comes next, in milliseconds
    /// The display has a clock of its own: the message that was fastest on its way tells how far it is off.
    std::optional<std::uint32_t> _fastestWay;
};
