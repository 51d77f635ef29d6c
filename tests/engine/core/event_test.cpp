/*
 * Pins down what an event delivers when its handlers change the list, destroy owners, raise again
 * or throw during a delivery. Handlers append letters to a string, so the expected text shows who
 * was called and in which order.
 */
#include "engine/core/event.h"

#include <gtest/gtest.h>

#include <string>

namespace {

struct Owner : Watched {};

TEST(Event, DeliversOverTheListAsItStoodWhenItBegan) {
    Event<> event;
    std::string heard;
    // Captured by reference, because the first handler is made before the second subscription has
    // its number.
    Subscription second = 0;
    event.Subscribe([&] {
        heard += 'a';
        event.Unsubscribe(second);
        event.Subscribe([&] { heard += 'n'; });
    });
    second = event.Subscribe([&] { heard += 'b'; });
    event.Raise();
    EXPECT_EQ(heard, "ab");  // removed meanwhile: still gets this one; added meanwhile: waits
    heard.clear();
    event.Raise();
    // The handler added in the first round is heard now; the one added in this round waits again.
    EXPECT_EQ(heard, "an");
    event.Clear();
    event.Raise();
    EXPECT_EQ(heard, "an");
}

TEST(Event, NestedDeliveriesKnowWhatWasRemovedBeforeThem) {
    Event<int> event;
    std::string heard;
    Subscription last = 0;
    event.Subscribe([&](int depth) {
        heard += std::to_string(depth);
        // The inner delivery begins after the removal and skips the last handler, while the outer
        // one began earlier and still reaches it with depth 0. That gives 0, 1, x and no y.
        if (depth == 0) event.Unsubscribe(last), event.Raise(1);
    });
    last = event.Subscribe([&](int depth) { heard += depth == 0 ? "x" : "y"; });
    event.Raise(0);
    EXPECT_EQ(heard, "01x");
}

TEST(Event, SkipsOwnersThatDieMeanwhile) {
    Event<> event;
    auto first = std::make_unique<Owner>(), next = std::make_unique<Owner>();
    int heard = 0;
    event.Subscribe(first.get(), [&] {
        ++heard;
        // Unlike a handler that is unsubscribed, one whose owner has died is skipped even in the
        // running delivery; otherwise the count would be 101.
        next.reset();
        first.reset();
    });
    event.Subscribe(next.get(), [&] { heard += 100; });
    event.Raise();
    event.Raise();
    EXPECT_EQ(heard, 1);
    EXPECT_FALSE(event.HasSubscribers());
}

TEST(Event, RemovesTheLastOfAnOwnersAndLetsExceptionsThrough) {
    Event<> event;
    Owner owner;
    std::string heard;
    event.Subscribe(&owner, [&] { heard += 'a'; });
    event.Subscribe(&owner, [&] { heard += 'b'; });
    // Takes away one subscription, the newest: b goes and a stays.
    event.Unsubscribe(&owner);
    event.Subscribe([&] { throw std::runtime_error("cut"); });
    event.Subscribe([&] { heard += 'c'; });
    EXPECT_THROW(event.Raise(), std::runtime_error);
    EXPECT_EQ(heard, "a");
    event.Unsubscribe(&owner);
    EXPECT_THROW(event.Raise(), std::runtime_error);  // the delivery that was cut left the list usable
    EXPECT_EQ(heard, "a");
}

}  // namespace
