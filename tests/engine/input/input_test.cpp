#include "engine/input/input.h"

#include <gtest/gtest.h>

namespace {

std::string Seen(const Input& input, Key key) {
    std::string seen;
    if (input.WasPressed(key)) seen += "pressed ";
    if (input.WasReleased(key)) seen += "released ";
    if (input.IsHeld(key)) seen += "held ";
    if (input.WasStruck(key)) seen += "struck";
    return seen;
}

TEST(InputTest, AKeyIsPressedHeldAndReleasedInTurn) {
    Input input;
    const auto step = [&](Key key) {
        input.Step();
        return Seen(input, key);
    };
    input.SetKey(Key('q'), true);
    EXPECT_EQ(step(Key('q')), "pressed held struck");
    input.SetKey(Key('q'), true);  // the keyboard repeats it
    EXPECT_EQ(step(Key('q')), "held struck");
    EXPECT_EQ(step(Key('q')), "held ");
    input.SetKey(Key('q'), false);
    EXPECT_EQ(step(Key('q')), "released ");
    EXPECT_EQ(step(Key('q')), "");

    // Between two frames: nothing is lost, and other keys do not wait.
    for (const bool down : {true, false, true}) input.SetKey(Key::MouseRight, down);
    input.SetKey(Key::LeftShift, true);
    EXPECT_EQ(step(Key::MouseRight), "pressed held struck");
    EXPECT_TRUE(input.IsShiftHeld());
    EXPECT_EQ(step(Key::MouseRight), "released ");
    EXPECT_EQ(step(Key::MouseRight), "pressed held struck");
}

TEST(InputTest, TheLeftButtonIsAKeyAndAFingerTheOthersNone) {
    Input input;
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

TEST(InputTest, AFingerWhoseLiftWasLostCanPressAgain) {
    Input input;
    const auto phase = [&] {
        input.Step();
        return input.Touches().at(0).Phase;
    };
    input.Press(1, {5, 5});
    EXPECT_EQ(phase(), TouchPhase::Began);
    EXPECT_EQ(phase(), TouchPhase::Stationary);
    input.Press(1, {9, 9});
    input.Release(1, {9, 9});
    EXPECT_EQ(phase(), TouchPhase::Cancelled);
    EXPECT_EQ(phase(), TouchPhase::Began);
    EXPECT_EQ(phase(), TouchPhase::Ended);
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
    EXPECT_EQ(NameOf(Key(300)), "");
}

}  // namespace
