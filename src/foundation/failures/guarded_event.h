#pragma once
#include <exception>

#include "engine/core/event.h"
#include "engine/core/log.h"

/// An `Event` for code that still has work to do after raising it, such as paying a reward. When a listener throws,
/// that is logged, and the next listener and the code that raised the event go on.
template <class... Args>
class GuardedEvent : Event<Args...> {
    using Base = Event<Args...>;

public:
    using Handler = typename Base::Handler;

    Subscription Subscribe(Handler handler) { return Base::Subscribe(Guarded(std::move(handler))); }
    Subscription Subscribe(const Watched* owner, Handler handler) {
        return Base::Subscribe(owner, Guarded(std::move(handler)));
    }
    using Base::Raise;
    using Base::SubscriberCount;
    using Base::Unsubscribe;

private:
    static Handler Guarded(Handler handler) {
        return [handler = std::move(handler)](Args... args) {
            try {
                handler(args...);
            } catch (const std::exception& e) {
                Log::Error("a listener failed: {}", e.what());
            }
        };
    }
};
