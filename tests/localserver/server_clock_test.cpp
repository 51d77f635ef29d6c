/*
 * Checks that ServerClock, made anew from the same file for each run, does not answer less than
 * before when the machine's clock jumps back.
 */
#include "localserver/server_clock.h"

#include <gtest/gtest.h>

#include "support/temporary_folder.h"

TEST(ServerClockTest, NeverGoesBackWhateverTheMachinesClockDoesBetweenTwoRuns) {
    constexpr std::int64_t Now = 1767603600, Hour = 3600, Year = 365 * 24 * Hour;
    const TemporaryFolder folder;
    const auto runAt = [&](std::int64_t machineTime) { return ServerClock(folder / "server_clock").At(machineTime); };
    EXPECT_EQ(runAt(Now), Now);
    EXPECT_EQ(runAt(Now + Year), Now + Year);
    EXPECT_EQ(runAt(Now), Now + Year);
    // The year gained before stays, and the hour is added to it.
    EXPECT_EQ(runAt(Now + Hour), Now + Year + Hour) << "it does not stand still either";
    EXPECT_EQ(runAt(Now + 2 * Year), Now + 2 * Year) << "the machine's clock has caught up";
}
