/*
 * Runs coroutines on components and checks when their steps happen and how they end. The routines
 * of `Host` write into `Said`, so its text is the record of which steps ran; `Frame` of the
 * fixture moves the clock and steps them. The tests start them with `Start`, and
 * `routines.Count()` must return to zero once nothing is left running.
 */
#include "engine/scene/routine.h"

#include "fixture.h"

namespace {

class Host : public Component {
public:
    std::string Said;

    Routine Say(std::string text) {
        Said += text;
        co_return;
    }
    Routine Count(int steps) {
        for (int i = 0; i < steps; ++i) {
            Said += char('0' + i);
            co_await NextFrame();
        }
    }
    // The wait comes before the check, so the exception is thrown in a later frame and still has
    // to reach the `try` in `Calculate`.
    Task<int> Double(int value) {
        co_await Seconds(1);
        if (value < 0) throw std::runtime_error("below zero");
        co_return value * 2;
    }
    Routine Calculate(int value) {
        try {
            Said += std::to_string(co_await Double(value));
        } catch (const std::exception& e) {
            Said += e.what();
        }
    }
    Routine Fail() {
        co_await NextFrame();
        throw std::runtime_error("it broke");
    }
    Routine StopOwnHost() {
        Said += "a";
        StopAll();
        Said += "b";  // the step runs on to its next wait,
        co_await Say("never begun");
        Said += "never reached";
    }
    Routine StopThenRun(Host* other) {
        StopAll();
        // The routine given away belongs to this host but would run on the other one, and even so
        // it must not begin.
        co_await other->Run(Say("never begun"));  // and nothing that it awaits begins
    }
    Routine DestroyOwnObject() {
        GetObject().Destroy();
        co_await NextFrame();
        Said += "never reached";
    }
    Routine WaitFor(RoutineHandle other) {
        const RoutineEnd end = co_await other;
        Said += end == RoutineEnd::Finished ? "finished" : end == RoutineEnd::Failed ? "failed" : "stopped";
    }
};

class RoutineTest : public SceneTest {
protected:
    Host& host = scene->Create("host").Add<Host>();
    Host& other = scene->Create("other").Add<Host>();
};

TEST_F(RoutineTest, RunAtOnceUpToTheirFirstWaitThenOneStepAFrame) {
    host.Start(host.Count(3));
    EXPECT_EQ(host.Said, "0");
    Frame();
    EXPECT_EQ(host.Said, "01");
    // More frames than there are steps, so a routine that went on after its end would be noticed.
    for (int i = 0; i < 5; ++i) Frame();
    EXPECT_EQ(host.Said, "012");
    EXPECT_EQ(routines.Count(), 0);
}

TEST_F(RoutineTest, ResultsAndExceptionsArriveWhereTheyAreAwaited) {
    host.Start(host.Calculate(21));
    other.Start(other.Calculate(-1));
    Frame(0.5);
    EXPECT_EQ(host.Said, "");
    // Now 1.1 seconds have passed, more than the one that `Double` waits for.
    Frame(0.6);
    EXPECT_EQ(host.Said, "42");
    EXPECT_EQ(other.Said, "below zero");
}

TEST_F(RoutineTest, WaitersLearnHowAnotherRoutineEnded) {
    const RoutineHandle failing = host.Start(host.Fail()), counting = host.Start(host.Count(9));
    other.Start(other.WaitFor(failing));
    Frame();
    EXPECT_EQ(other.Said, "failed");
    EXPECT_TRUE(logged.empty());  // somebody took care of it
    other.Said.clear();
    other.Start(other.WaitFor(counting));
    counting.Stop();
    // Stopping what has already ended does nothing.
    counting.Stop();
    Frame();
    EXPECT_EQ(other.Said, "stopped");
    // Nobody awaits this one, so its failure goes to the log, as the only line there.
    host.Start(host.Fail());
    Frame();
    EXPECT_EQ(logged, std::vector<std::string>{"a routine failed: it broke"});
}

TEST_F(RoutineTest, MayStopTheirHostOrDestroyTheirObjectFromInside) {
    host.Start(host.StopOwnHost());
    EXPECT_EQ(host.Said, "ab");
    host.Start(host.StopThenRun(&other));
    EXPECT_EQ(host.Said + other.Said, "ab");
    other.Start(other.DestroyOwnObject());
    const Ref<Host> gone = &other;
    // `Destroy` has been called, but the object stays until the sweep at the end of the frame.
    EXPECT_TRUE(gone);
    Frame();
    EXPECT_FALSE(gone);
    EXPECT_EQ(routines.Count(), 0);
}

TEST_F(RoutineTest, EndWithTheirHost) {
    host.Start(host.Count(9));
    host.GetObject().SetActive(false);
    // A host that is switched off takes no new routines: the handle it returns is already at its
    // end.
    EXPECT_FALSE(host.Start(host.Count(9)).IsRunning());
    EXPECT_EQ(routines.Count(), 0);
    host.GetObject().SetActive(true);
    host.Start(host.Count(9));
    other.Start(other.Count(9));
    // `routines` belongs to the fixture and outlives the scene, so it can still be asked
    // afterwards. The hosts are gone by then and must not be touched.
    scene.reset();
    EXPECT_EQ(routines.Count(), 0);
}

}  // namespace
