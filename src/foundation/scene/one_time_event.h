#pragma once
#include <vector>

#include "engine/core/event.h"

/// An event that tells each subscriber once. Subscribers who come while it is being raised are told the next time.
class OneTimeEvent {
public:
    Subscription Subscribe(Event<>::Handler handler) { return Keep(_event.Subscribe(std::move(handler))); }
    /// Subscribes until the event is raised, or until the owner is gone.
    Subscription Subscribe(const Watched* owner, Event<>::Handler handler) {
        return Keep(_event.Subscribe(owner, std::move(handler)));
    }
    void Unsubscribe(Subscription subscription) { _event.Unsubscribe(subscription); }
    void Unsubscribe(const Watched* owner) { _event.Unsubscribe(owner); }

    void Raise();

private:
    Subscription Keep(Subscription subscription) { return _waiting.emplace_back(subscription); }

    Event<> _event;
    std::vector<Subscription> _waiting;
};
