/*
 * Wraps a listener's handler so that a `std::exception` from it is logged and goes no further.
 */
#include "server/time/tick_event.h"

#include "engine/core/log.h"

Event<>::Handler TickEvent::Guarded(Event<>::Handler handler) {
    return [handler = std::move(handler)] {
        try {
            handler();
        } catch (const std::exception& e) {
            Log::Error("a handler of the tick failed: {}", e.what());
        }
    };
}
