#include "foundation/scene/one_time_event.h"

#include <utility>

void OneTimeEvent::Raise() {
    // Unsubscribes everybody who was told of the event, even when a subscriber has thrown.
    struct Told {
        Event<>& event;
        std::vector<Subscription> subscriptions;
        ~Told() {
            for (const Subscription one : subscriptions) event.Unsubscribe(one);
        }
    } told{_event, std::exchange(_waiting, {})};
    _event.Raise();
}
