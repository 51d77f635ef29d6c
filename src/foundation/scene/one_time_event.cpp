#include "foundation/scene/one_time_event.h"

#include <utility>

void OneTimeEvent::Raise() {
    // They are told, whether or not one of them fails.
    struct Told {
        Event<>& event;
        std::vector<Subscription> subscriptions;
        ~Told() {
            for (const Subscription one : subscriptions) event.Unsubscribe(one);
        }
    } told{_event, std::exchange(_waiting, {})};
    _event.Raise();
}
