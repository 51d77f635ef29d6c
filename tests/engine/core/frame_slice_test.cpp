/*
 * Checks that a slice of 0.05 seconds runs out after 0.06 seconds of real waiting and is renewed
 * by the clock's next step, though it is not handed that clock.
 */
#include "engine/core/frame_slice.h"

#include <gtest/gtest.h>

TEST(FrameSliceTest, IsOverAfterItsTimeAndStartsAnewWithEachFrame) {
    Clock clock(Clock::Kind::Live);
    FrameSlice slice(0.05);
    const auto spend = [](double seconds) {
        for (const Stopwatch watch; watch.Seconds() < seconds;) {
        }
    };
    EXPECT_FALSE(slice.IsOver());
    spend(0.06);
    EXPECT_TRUE(slice.IsOver());
    EXPECT_TRUE(slice.IsOver()) << "until the next frame";

    spend(0.06);  // drawing counts for nothing
    clock.Advance();
    EXPECT_FALSE(slice.IsOver());
}
