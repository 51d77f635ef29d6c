/*
 * Checks an event that tells each subscriber once and then forgets it. Whoever subscribes during a
 * Raise is kept for the next one.
 */
#include "foundation/scene/one_time_event.h"

#include <gtest/gtest.h>

#include <stdexcept>
#include <string>

TEST(OneTimeEvent, TellsEachSubscriberOnce) {
    OneTimeEvent event;
    std::string heard;
    event.Subscribe([&] {
        heard += "a";
        event.Subscribe([&] { heard += "late"; });
    });
    const Subscription removed = event.Subscribe([&] { heard += "removed"; });
    event.Subscribe([&] { heard += "b"; });
    event.Unsubscribe(removed);

    event.Raise();
    EXPECT_EQ(heard, "ab");
    event.Raise();
    EXPECT_EQ(heard, "ablate") << "who subscribes meanwhile waits for the next time and is not lost";
    event.Raise();
    EXPECT_EQ(heard, "ablate");
}

TEST(OneTimeEvent, AFailureDoesNotBringAnyoneBack) {
    OneTimeEvent event;
    int told = 0;
    event.Subscribe([&] {
        ++told;
        throw std::runtime_error("broken");
    });
    // The exception leaves Raise, but the subscriber is already used up and the next Raise does
    // not call it.
    EXPECT_THROW(event.Raise(), std::runtime_error);
    event.Raise();
    EXPECT_EQ(told, 1);
}
