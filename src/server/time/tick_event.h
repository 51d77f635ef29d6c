#pragma once
#include "engine/core/event.h"

/// An event that reaches every listener, even after one has failed: a broken window must not stop the city's clocks.
class TickEvent {
public:
    Subscription Subscribe(Event<>::Handler handler) { return _event.Subscribe(Guarded(std::move(handler))); }
    /// Subscribes to the tick until the owner is gone or unsubscribes.
    Subscription Subscribe(const Watched* owner, Event<>::Handler handler) {
        return _event.Subscribe(owner, Guarded(std::move(handler)));
    }
    void Unsubscribe(Subscription subscription) { _event.Unsubscribe(subscription); }
    void Unsubscribe(const Watched* owner) { _event.Unsubscribe(owner); }
    int SubscriberCount() const { return _event.SubscriberCount(); }
    void Raise() { _event.Raise(); }

private:
    static Event<>::Handler Guarded(Event<>::Handler handler);
    Event<> _event;
};
