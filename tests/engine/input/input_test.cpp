/*
 * Checks how key and pointer events that arrive between frames become the state seen in a frame.
 * Events are queued, and a step takes as many as can be shown without hiding one, so a quick press
 * and release spread over several frames. The times of touches come from the events and not from
 * the frames in which they are shown.
 */
#include "engine/input/input.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

#include "engine/core/clock.h"

namespace {

// Several words may apply at once: a key in its first frame is both pressed and held.
std::string Seen(const Input& input, Key key) {
    std::string seen;
    if (input.WasPressed(key)) seen += "pressed ";
    if (input.WasReleased(key)) seen += "released ";
    if (input.IsHeld(key)) seen += "held ";
    return seen;
}

class InputTest : public testing::Test {
protected:
    /// "0 began 5 5": what each finger is seen to do in the next frame.
    std::string Step(double seconds = 0.1) {
        // Indexed by the number of the phase, so the order must match the enumeration.
        static constexpr const char* names[] = {"began", "moved", "rests", "ended", "cancelled"};
        clock.Advance(seconds);
        input.Step();
        std::string seen;
        for (const Touch& t : input.Touches())
            seen += fmt::format("{}{} {} {} {}", seen.empty() ? "" : ", ", t.Finger, names[int(t.Phase)], t.Position.x,
                                t.Position.y);
        return seen;
    }
    Clock clock;
    Input input;
};

TEST_F(InputTest, AKeyIsPressedHeldAndReleasedInTurn) {
    const auto step = [&](Key key) {
        input.Step();
        return Seen(input, key);
    };
    input.SetKey(Key('q'), true);
    EXPECT_EQ(step(Key('q')), "pressed held ");
    input.SetKey(Key('q'), true);  // the keyboard repeats it
    EXPECT_EQ(step(Key('q')), "held ");
    EXPECT_EQ(step(Key('q')), "held ");
    input.SetKey(Key('q'), false);
    EXPECT_EQ(step(Key('q')), "released ");
    EXPECT_EQ(step(Key('q')), "");

    // Between two frames: nothing is lost, and other keys do not wait.
    for (const bool down : {true, false, true}) input.SetKey(Key::MouseRight, down);
    input.SetKey(Key::LeftShift, true);
    EXPECT_EQ(step(Key::MouseRight), "pressed held ");
    EXPECT_TRUE(input.IsShiftHeld());
    EXPECT_EQ(step(Key::MouseRight), "released ");
    EXPECT_EQ(step(Key::MouseRight), "pressed held ");
}

TEST_F(InputTest, TheLeftButtonIsAKeyAndAFingerTheOthersNone) {
    // Finger 0 is also the left mouse button. Finger 1 below is not, so the button counts as
    // released although a finger is still down.
    input.Press(0, {5, 5});
    input.SetKey(Key::MouseMiddle, true);
    input.Step();
    EXPECT_TRUE(input.IsHeld(Key::MouseLeft) && input.IsHeld(Key::MouseMiddle));
    EXPECT_EQ(input.Touches().size(), 1u);
    input.Press(1, {9, 9});  // of a touch screen
    input.Release(0, {5, 5});
    input.Step();
    EXPECT_FALSE(input.IsHeld(Key::MouseLeft));
}

TEST_F(InputTest, AFingerWhoseLiftWasLostCanPressAgain) {
    input.Press(1, {5, 5});
    EXPECT_EQ(Step(), "1 began 5 5");
    EXPECT_EQ(Step(), "1 rests 5 5");
    // A second press without a release first cancels the old touch at its old place. The new one
    // then begins and ends in frames of its own.
    input.Press(1, {9, 9});
    input.Release(1, {9, 9});
    EXPECT_EQ(Step(), "1 cancelled 5 5");
    EXPECT_EQ(Step(), "1 began 9 9");
    EXPECT_EQ(Step(), "1 ended 9 9");
}

/// However much happens between two frames, a press happens where it happened, and takes as long as it took.
TEST_F(InputTest, ATouchHasTheTimesAndPlacesOfItsEvents) {
    // Stamps the next event with a time counted from the current frame; a step then moves the
    // clock on by 0.1 seconds.
    const auto at = [&](double seconds) -> Input& {
        input.SetTime(clock.RealTime() + seconds);
        return input;
    };
    at(0.01).Press(0, {10, 10});
    at(0.02).Move(0, {60, 10});
    at(0.03).Move(0, {210, 10});
    at(0.06).Release(0, {210, 10});
    EXPECT_EQ(Step(), "0 began 10 10");
    // Both moves are merged into one that ends at the last place, so the delta is 210 - 10 = 200.
    EXPECT_EQ(Step(), "0 moved 210 10");
    EXPECT_EQ(input.Touches()[0].Delta, Vec2(200, 0));
    EXPECT_EQ(Step(), "0 ended 210 10");
    const Touch swept = input.Touches()[0];
    // Released at 0.06 and pressed at 0.01 makes 0.05 seconds, although the touch was shown over
    // three frames.
    EXPECT_NEAR(swept.Seconds(), 0.05, 1e-6);
    EXPECT_NEAR(swept.RestSeconds(), 0.02, 1e-6);
    EXPECT_EQ(swept.RestPlace, Vec2(60, 10));
    EXPECT_EQ(swept.Reach, 200);
    EXPECT_GT(swept.Speed.x, 1000);

    // A mouse tells nothing while it rests.
    at(0.01).Press(0, {10, 10});
    at(0.03).Move(0, {210, 10});
    at(0.33).Release(0, {210, 10});
    for (const char* seen : {"0 began 10 10", "0 moved 210 10", "0 ended 210 10"}) EXPECT_EQ(Step(), seen);
    // The pointer stood still from 0.03 to 0.33 before the release, so the fast move before that
    // no longer counts as speed.
    EXPECT_EQ(input.Touches()[0].Speed, Vec2(0));

    at(0.05).Press(0, {10, 10});
    Step();
    // Pressed at 0.05 in a frame of 0.1, the touch is 0.05 seconds old. The release 0.02 into the
    // next frame makes it 0.07.
    EXPECT_NEAR(input.Touches()[0].Seconds(), 0.05, 1e-6);
    at(0.02).Release(0, {10, 10});
    EXPECT_EQ(Step(), "0 ended 10 10");
    EXPECT_NEAR(input.Touches()[0].Seconds(), 0.07, 1e-6);
}

TEST_F(InputTest, WhatTheDeviceTakesAwayIsCancelledAndNotFinished) {
    input.Press(0, {5, 5});
    Step();
    input.Move(0, {9, 9});
    input.Press(1, {1, 1});
    // Cancelling also drops what is still queued: the move to 9 9 is not seen, and finger 1 does
    // not appear at all. The late release of finger 0 then finds no touch to end.
    input.Cancel();
    EXPECT_EQ(Step(), "0 cancelled 5 5");
    input.Release(0, {9, 9});
    EXPECT_EQ(Step(), "");
}

TEST(KeysTest, NumbersAndNamesLeadToEachOther) {
    for (const KeyInfo& key : AllKeys()) {
        EXPECT_EQ(NameOf(key.Value), key.Name);
        EXPECT_EQ(KeyNamed(key.Name), key.Value);
    }
    // Stored shortcuts hold these.
    EXPECT_EQ(int(*KeyNamed("q")), 113);
    EXPECT_EQ(int(*KeyNamed("Left Ctrl")), 272);
    EXPECT_EQ(int(*KeyNamed("middle mouse")), 325);
    // A number that belongs to no key has an empty name.
    EXPECT_EQ(NameOf(Key(300)), "");
}

}  // namespace
