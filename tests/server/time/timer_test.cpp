/*
 * Tests that timers count the time spent away, follow the server's correction, and can be parked
 * and taken up again by unit. Note makes a callback that adds a word to happened, so one string
 * shows which timers rang and in what order. PassTime lets the game run, while Leave pauses it and
 * then recalculates; most lengths are chosen to fall just before or after the moment a timer is
 * due.
 */
#include "server/time/timer.h"

#include "server/fixture.h"

namespace {

class TimerTest : public ServerTest {
protected:
    TimerTest() {
        // While a world is loading, due timers are held back, so the tests begin in play and with
        // the time set.
        play.SetPlaying();
        Run(UnixTime::InitTime());
    }

    auto Note(std::string what) {
        return [this, what = std::move(what)] { happened += what + " "; };
    }
    void PassTime(double seconds) { Play("wait " + std::to_string(seconds)); }

    std::string happened;
};

TEST_F(TimerTest, WaitsGoOnWhileTheGameIsAway) {
    for (const char* net : {"online", "offline"}) {
        Play("server " + std::string(net));
        happened.clear();
        Timer::StartIn(Note("long"), 200);
        Timer::StartIn(Note("short"), 60);
        const auto stopped = Timer::StartIn(Note("stopped"), 60);
        Timer::StopTimer(stopped);
        // 30 seconds of play and 100 away make 130, past the 60 of "short". 69 more reach 199 and
        // leave "long" waiting; 2 more reach 201.
        PassTime(30);
        Leave(100);
        EXPECT_EQ(happened, "short ") << net;
        // The 100 seconds must not be taken off twice, or "long" would ring too early.
        Timer::RecalculateTimers();  // once more, when the server has told the time
        PassTime(69);
        EXPECT_EQ(happened, "short ") << net;
        PassTime(2);
        EXPECT_EQ(happened, "short long ") << net;
    }
}

TEST_F(TimerTest, TheServersCorrectionMovesWhatWaits) {
    Timer::StartIn(Note("done"), 500);
    Leave(10);
    play.SetLoading(GameState::TransitToNewWorld);
    // Ten seconds away and 490 of correction make up the 500, so the timer is due but held until
    // the world has loaded.
    UnixTime::SetServerTimeAsNowTime(UnixTime::NowTime() + 490);
    EXPECT_EQ(happened, "") << "its manager may just be on its way out";
    play.OnWorldLoaded().Raise();
    EXPECT_EQ(happened, "done ");
}

TEST_F(TimerTest, AUnitsTimersWaitUntilItStandsAgain) {
    constexpr int Unit = 7;
    struct Case {
        double parked, rest;  // how long it is in the player's hand, and what is left then
    };
    // Parking holds back the callback, not the countdown: 50 less 5 played and 5 in hand leaves
    // 40. After 60 in hand it is overdue and rings on the restart itself.
    for (const auto& [parked, rest] : {Case{5, 40}, Case{60, 0}}) {
        happened.clear();
        Timer::StartTimer(&time, Note("built"), 50, Unit);
        Timer::StartTimer(&time, Note("other"), 70, Unit + 1);
        Timer::StartTicker(Unit, Note("tick"));
        PassTime(5.1);
        Timer::StopTimersByUnitId(Unit, true);
        const std::string ticks = happened;
        EXPECT_NE(ticks, "");
        PassTime(parked);
        EXPECT_EQ(happened, ticks);
        Timer::RestartTimersByUnitId(Unit);
        // A second restart must not make "built" ring twice. The ticker does not come back with
        // the unit.
        Timer::RestartTimersByUnitId(Unit);
        if (rest > 0) {
            PassTime(rest - 1);
            EXPECT_EQ(happened, ticks);
            PassTime(1.5);
        }
        EXPECT_EQ(happened, ticks + "built ");
        // "other" would come due within the next 30 seconds, so its silence shows that the owner's
        // callbacks are gone.
        Timer::RemoveCallbacks(&time);
        PassTime(30);
        EXPECT_EQ(happened, ticks + "built ");
    }
}

TEST_F(TimerTest, NothingStopsTheTick) {
    Timer::OnTick().Subscribe([] { throw std::runtime_error("a broken window"); });
    int ticks = 0;
    Timer::OnTick().Subscribe([&] { ++ticks; });
    auto owner = std::make_unique<RoutineHost>();
    Timer::StartTimer(owner.get(), Note("dead"), 1, 2);
    Timer::StartIn([] { throw std::runtime_error("a broken timer"); }, 1);
    Timer::StartTimer(&time, Note("stopped"), 3, 3);
    // Stops its own unit while it is ringing, and with it "stopped", which would have been due at
    // 3.
    Timer::StartTimer(
        &time,
        [&] {
            Timer::StopTimersByUnitId(3, false);
            happened += "self ";
        },
        1.5, 3);
    // The owner goes before its timer is due, so "dead" must not ring.
    owner.reset();
    PassTime(10);
    Leave(5);
    PassTime(10);
    // One tick for each of the 10 + 10 seconds played; the 5 away add none, and the throwing
    // subscriber holds up nobody.
    EXPECT_EQ(ticks, 20);
    EXPECT_EQ(happened, "self ");
}

TEST_F(TimerTest, WhatComesDueOnReturnMayStopOrParkTheOthers) {
    constexpr int Unit = 7;
    Ref<Timer::TimerData> stopped;
    // Takes stopped by reference, because it is assigned only after this callback's timer has
    // started.
    const auto first = [&] {
        Timer::StopTimer(stopped);
        Timer::StopTimersByUnitId(Unit, true);
    };
    Timer::StartIn(first, 10);
    stopped = Timer::StartIn(Note("stopped"), 20);
    Timer::StartTimer(&time, Note("parked"), 30, Unit);
    Timer::StartIn(Note("last"), 40);
    // All four are due on return, and the one of 10 seconds goes first: it stops one timer and
    // parks another before their turn. "parked" is overdue by then and rings as soon as its unit
    // is restarted.
    Leave(100);
    EXPECT_EQ(happened, "last ");
    Timer::RestartTimersByUnitId(Unit);
    EXPECT_EQ(happened, "last parked ");
}

}  // namespace
