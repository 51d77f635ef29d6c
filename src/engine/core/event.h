#pragma once
#include <cstdint>
#include <functional>
#include <limits>
#include <memory>
#include <vector>

#include "engine/core/ref.h"

/// Names one subscription to an event, to end it before its owner is gone.
using Subscription = std::uint64_t;

/// An event: when it is raised, it calls all its handlers, in the order in which they subscribed.
///
/// A handler that subscribes while the event is being raised waits for the next time, one that is removed meanwhile is
/// still called, and one whose owner is gone is skipped. An exception from a handler skips the handlers after it and
/// reaches the code that raised the event.
template <class... Args>
class Event {
public:
    using Handler = std::function<void(Args...)>;

    Event() = default;
    Event(const Event&) = delete;
    Event& operator=(const Event&) = delete;

    /// Subscribes a handler until it is removed or the event is emptied.
    Subscription Subscribe(Handler handler) { return Add({}, false, std::move(handler)); }
    /// Subscribes a handler that is also removed when its owner is gone.
    Subscription Subscribe(const Watched* owner, Handler handler) { return Add(owner, true, std::move(handler)); }

    void Unsubscribe(Subscription subscription) {
        for (auto& entry : _entries)
            if (entry->added == subscription) return Remove(*entry);
    }
    /// Removes the subscription that the owner has made last.
    void Unsubscribe(const Watched* owner) {
        for (auto it = _entries.rbegin(); it != _entries.rend(); ++it)
            if ((*it)->removed == Never && (*it)->owner == owner) return Remove(**it);
    }
    void Clear() {
        for (auto& entry : _entries) entry->removed = std::min(entry->removed, _now + 1);
        ++_now;
        Compact();
    }

    int SubscriberCount() const {
        int count = 0;
        for (const auto& entry : _entries) count += entry->removed == Never && entry->IsAlive();
        return count;
    }
    bool HasSubscribers() const { return SubscriberCount() > 0; }

    void Raise(Args... args) {
        const std::uint64_t began = ++_now;
        const std::size_t count = _entries.size();
        Delivery delivery(*this);
        for (std::size_t i = 0; i < count; ++i) {
            Entry& entry = *_entries[i];
            if (entry.removed < began) continue;
            if (entry.IsAlive())
                entry.handler(args...);
            else
                delivery.hasDead = true;
        }
    }

private:
    static constexpr std::uint64_t Never = std::numeric_limits<std::uint64_t>::max();

    struct Entry {
        Ref<const Watched> owner;
        bool isOwned;
        Handler handler;
        std::uint64_t added;
        std::uint64_t removed = Never;
        bool IsAlive() const { return !isOwned || owner; }
    };
    /// Keeps all handlers at their places in the list while the event is being raised, even when a handler throws.
    struct Delivery {
        explicit Delivery(Event& e) : event(e) { ++event._running; }
        ~Delivery() {
            event._hasRemoved |= hasDead;
            if (--event._running == 0 && event._hasRemoved) event.Compact();
        }
        Event& event;
        bool hasDead = false;
    };

    Subscription Add(Ref<const Watched> owner, bool isOwned, Handler handler) {
        _entries.push_back(
            std::make_unique<Entry>(Entry{std::move(owner), isOwned, std::move(handler), ++_now, Never}));
        return _now;
    }
    void Remove(Entry& entry) {
        if (entry.removed == Never) entry.removed = ++_now;
        Compact();
    }
    void Compact() {
        _hasRemoved = true;
        if (_running > 0) return;
        _hasRemoved = false;
        std::erase_if(_entries, [](const auto& entry) { return entry->removed != Never || !entry->IsAlive(); });
    }

    std::vector<std::unique_ptr<Entry>> _entries;
    std::uint64_t _now = 0;  // counts subscriptions, removals and deliveries, so that each knows what came before it
    int _running = 0;
    bool _hasRemoved = false;
};
