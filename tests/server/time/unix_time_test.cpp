/*
 * Checks the game's clock: that it keeps to the server's time through pauses and late answers,
 * where it puts midnight, when it announces a new day, and how it saves visits and words
 * durations. SetNow feeds in a time and a midnight directly, while other tests run InitTime and
 * let time pass with Play. The results come from static calls, so they depend on the steps before.
 */
#include "server/time/unix_time.h"

#include "economy/locale/locale_manager.h"
#include "engine/assets/assets.h"
#include "engine/core/clock.h"
#include "gamedata/texts/lang_model.h"
#include "server/fixture.h"

namespace {

constexpr std::int64_t Day = 86400;

class UnixTimeTest : public ServerTest {
protected:
    void SetNow(std::int64_t now, std::int64_t midnight) {
        UnixTime::SetServerTimeAsNowTime(now);
        UnixTime::SetMidnightTime(midnight);
    }
};

TEST_F(UnixTimeTest, FollowsTheServerWhateverTheDeviceSays) {
    Clock::Get().SetWall(1, -8 * 3600);
    Run(UnixTime::InitTime());
    const auto check = [&](const char* after) {
        EXPECT_NEAR(double(UnixTime::NowTime()), double(ServerTime()), 1) << after;
    };
    check("the answer");
    Play("wait 100");
    check("ticks");
    for (int i = 0; i < 5; ++i) application.Frame(3.7);
    check("slow frames");
    application.Pause();
    application.Resume(5000);
    UnixTime::CatchUp();
    check("a pause");
    Play("wait 3.3");
    Ask("user", "time");
    Play("wait 7");
    check("another answer");
}

TEST_F(UnixTimeTest, AnAnswerThatIsLateDoesNotSetItBack) {
    Run(UnixTime::InitTime());
    const auto ask = [](float timeout) {
        WWWPostData request("user", "time");
        request.IsNeedCheckVersion = false;
        request.Timeout = timeout;
        WebRequestService::SendWebRequestAsync(std::move(request));
    };
    const auto check = [&](const char* after) {
        EXPECT_NEAR(double(UnixTime::NowTime()), double(ServerTime()), 1) << after;
    };
    Play("server delay 2");
    // This answer needs two seconds, but the player leaves after one and is away for eight hours,
    // so it must not put the clock back to the evening.
    ask(15);
    Play("wait 1");
    Leave(8 * 3600);
    Play("wait 5");
    check("a night");
    Play("server delay 20");
    // The first request is answered after 20 seconds, within its timeout of 30; the second, sent 3
    // seconds later without delay, overtakes it. The older answer then arrives during the last
    // wait.
    ask(30);
    Play("wait 3 ; server delay 0");
    ask(15);
    Play("wait 20");
    check("one that was overtaken");
}

TEST_F(UnixTimeTest, WithoutAServerItTakesTheDevicesClock) {
    Play("server offline");
    Clock::Get().SetWall(1767603600, 5 * 3600);  // 9:00 UTC
    Run(UnixTime::InitTime());
    EXPECT_EQ(UnixTime::NowTime(), 1767603600);
    // It is 14:00 in the device's zone, yet midnight lies 9 hours back: it is that of UTC.
    EXPECT_EQ(UnixTime::PastMidnight(), 1767603600 - 9 * 3600);

    // The server's day began at 3:00: it does so every day.
    SetNow(1767603600, 1767603600 - 6 * 3600);
    // With no midnight told, the last one is carried on by whole days: 3.5 days and 6 hours have
    // passed since it, so three are added.
    SetNow(1767603600 + 3.5 * Day, 0);
    EXPECT_EQ(UnixTime::PastMidnight(), 1767603600 - 6 * 3600 + 3 * Day);
}

TEST_F(UnixTimeTest, EachNewDayIsNoticedOnce) {
    int days = 0;
    UnixTime::OnCrossingThroughMidnight().Subscribe([&] { ++days; });
    const std::int64_t midnight = 20000 * Day;
    SetNow(midnight + 100, midnight);
    EXPECT_EQ(days, 0) << "not before a world is loaded";
    play.SetPlaying();
    const struct {
        std::int64_t now, midnight;
        int days;
    } answers[] = {{100, 0, 1}, {Day, 0, 1}, {Day + 1, Day, 2}, {Day + 500, Day, 2}, {2 * Day + 2, 2 * Day, 3}};
    // The rows hold offsets from `midnight`. The first repeats the answer given before the world
    // was loaded, which counts only now. Exactly 24 hours with the old midnight is no new day, and
    // a midnight told twice counts once.
    for (const auto& a : answers) {
        SetNow(midnight + a.now, midnight + a.midnight);
        EXPECT_EQ(days, a.days) << a.now;
    }
    // A server that does not tell its midnight.
    for (int i = 3; i < 6; ++i) UnixTime::SetMidnightTime(0);
    EXPECT_EQ(days, 3);
    // Those that come during a load.
    play.SetLoading(GameState::TransitToNewWorld);
    // Three equal answers during the load make one announcement, and it waits for OnWorldLoaded.
    for (int i = 0; i < 3; ++i) SetNow(midnight + 3 * Day + 3, midnight + 3 * Day);
    EXPECT_EQ(days, 3);
    play.OnWorldLoaded().Raise();
    EXPECT_EQ(days, 4);

    std::int64_t left = -1;
    SetNow(midnight + Day, midnight);
    EXPECT_TRUE(UnixTime::RemainingMidnight(left));
    EXPECT_EQ(left, 0);
    SetNow(midnight + Day + 1, midnight);
    // At the very end of the day the result is still true; a second later it is false, and `left`
    // stays at 0 instead of going negative.
    EXPECT_FALSE(UnixTime::RemainingMidnight(left));
    EXPECT_EQ(left, 0);
}

TEST_F(UnixTimeTest, KeepsOneVisitForEachStart) {
    const auto record = [&] {
        time.SaveData();
        return SaveSystem::ReadText("UnixTime_User");
    };
    // The second visit has no end. It is dropped at the start, so LastVisit gives the start of the
    // first, 1000, and the missed days count from its end, 2000.
    SaveSystem::WriteText("UnixTime_User", R"({"UserSessionStats":[{"StartTime":1000,"EndTime":2000},)"
                                           R"({"StartTime":3000,"EndTime":0}],"LastVisit":3000,"CreateTime":5})");
    time.LoadData();
    Run(UnixTime::InitTime());
    const std::int64_t begin = UnixTime::NowTime();
    EXPECT_EQ(UnixTime::LastVisit(), 1000);
    EXPECT_EQ(UnixTime::MissedDays(), (begin - 2000) / Day);
    for (int pause = 1; pause <= 2; ++pause) {
        Play("wait 50");
        // The second pause moves the end of the same visit to begin + 100 and adds no entry.
        UnixTime::SetEndOfSession();
    }
    const std::string visits =
        fmt::format(R"({{"UserSessionStats":[{{"StartTime":1000,"EndTime":2000}},{{"StartTime":{},"EndTime":{}}}])",
                    begin, begin + 100);
    EXPECT_TRUE(record().starts_with(visits)) << record();
    EXPECT_EQ(UnixTime::MissedDays(), 0);
    EXPECT_EQ(UnixTime::GetLastVisitFromSave(record()), begin);
    EXPECT_EQ(UnixTime::GetLastVisitFromSave("[]"), 0);
}

TEST_F(UnixTimeTest, ReckonsByTheDevicesCalendar) {
    constexpr std::int64_t monday = 1767603600, zone = 2 * 3600;  // 9:00 UTC, 11:00 there
    Clock::Get().SetWall(double(monday), int(zone));
    // Monday's local midnight plus six days is the moment when Sunday begins, not when it ends.
    EXPECT_EQ(UnixTime::GetEndOfWeek(), monday - 11 * 3600 + 6 * Day);
    const std::int64_t noon = monday + 3600;
    // It is 11:00 there. Noon of the same day is taken only when it is far enough off: seven hours
    // are, one is not.
    EXPECT_EQ(UnixTime::GetTwelveHoursThisOrNextDay(monday), noon + Day) << "an hour is too soon";
    EXPECT_EQ(UnixTime::GetTwelveHoursThisOrNextDay(monday - 6 * 3600), noon);
    EXPECT_EQ(UnixTime::GetTwelveHoursThisOrNextDay(monday + 2 * 3600), noon + Day);
}

TEST_F(UnixTimeTest, FormatsTheTimeLeft) {
    SetNow(10 * Day, 10 * Day);
    const std::int64_t end = UnixTime::NowTime() + 2 * Day + 3725;
    EXPECT_EQ(UnixTime::GetRemainingTimeProcess(end, R"(hh\:mm\:ss)"), "01:02:05");
    EXPECT_EQ(UnixTime::GetRemainingTimeProcess(end, R"(d\d h\h)"), "2d 1h");
    EXPECT_EQ(UnixTime::GetRemainingTimeProcess(Day - 1, R"(mm\:ss)"), "00:00");
}

TEST(UnixTimeCalendar, AWeekStartsOnOrBeforeTheDay) {
    using namespace std::chrono;
    const sys_days monday = 2026y / January / 5;
    EXPECT_TRUE(UnixTime::StartOfWeek(monday + 9h, Monday) == monday);
    EXPECT_TRUE(UnixTime::StartOfWeek(monday + 9h, Tuesday) == monday - days(6));
}

TEST_F(UnixTimeTest, TellsDurationsInWords) {
    LocaleManager locale;
    Run(locale.Load(GameState::LoadingFromStart));
    // From a day up, SecondsToDate leaves out units that are zero, and its flag leaves only the
    // days; below a day, hours and minutes are both written. SecondsToShortDate takes the largest
    // unit and the next one, but spells out a single unit if the next is zero.
    const struct {
        std::int64_t seconds;
        const char *date, *days, *shortDate;
    } cases[] = {{90061, "1 day 1 hour 1 minute", "1 day", "1d 1h"},
                 {2 * Day, "2 days", "2 days", "2 days"},
                 {2 * Day + 300, "2 days 5 minutes", "2 days", "2 days"},
                 {3600, "1 hour 0 minutes", "1 hour 0 minutes", "1 hour"},
                 {3660, "1 hour 1 minute", "1 hour 1 minute", "1h 1m"},
                 {125, "0 hours 2 minutes", "0 hours 2 minutes", "2m 5s"},
                 {1260, "0 hours 21 minutes", "0 hours 21 minutes", "21 minutes"},
                 {-5, "0 hours 0 minutes", "0 hours 0 minutes", "0 seconds"}};
    for (const auto& c : cases) {
        EXPECT_EQ(UnixTime::SecondsToDate(c.seconds, false), c.date);
        EXPECT_EQ(UnixTime::SecondsToDate(c.seconds, true), c.days);
        EXPECT_EQ(UnixTime::SecondsToShortDate(c.seconds), c.shortDate);
    }
}

}  // namespace
