#pragma once
#include <cstdint>
#include <functional>
#include <limits>
#include <memory>
#include <vector>

#include "engine/core/ref.h"

/// Names one subscription, to end it before its owner ends.
using Subscription = std::uint64_t;

/// Tells many listeners at once, in the order in which they subscribed.
///
/// A delivery goes over the list as it stood when it began: who subscribes meanwhile waits for the next one, who is
/// removed meanwhile still gets this one, and whose owner has died is skipped. An exception ends the delivery and
/// reaches the one who raised it.
template <class... Args>
class Event {
public:
    using Handler = std::function<void(Args...)>;

    Event() = default;
    Event(const Event&) = delete;
    Event& operator=(const Event&) = delete;

    /// Lasts until it is removed or the event is emptied.
    Subscription Subscribe(Handler handler) { return Add({}, false, std::move(handler)); }
    /// Ends with its owner too.
    Subscription Subscribe(const Watched* owner, Handler handler) { return Add(owner, true, std::move(handler)); }

    void Unsubscribe(Subscription subscription) {
        for (auto& entry : _entries)
            if (entry->added == subscription) return Remove(*entry);
    }
    /// Removes the owner's last subscription.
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
    /// Entries stay where they are while any delivery runs, however it ends.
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
