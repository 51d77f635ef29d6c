/*
 * Checks single tweens and the curves that shape them: eases, turning, punches and shakes, paths
 * and jumps, and the ways to reach a value. Most tests start a tween with Motion::Play, advance it
 * with Frame and compare the object with values worked out by hand. A tween that should follow a
 * straight proportion is given a linear ease.
 */
#include "engine/motion/tween.h"

#include <glm/geometric.hpp>

#include "fixture.h"

namespace {

class TweenTest : public MotionTest {};

struct Lamp : Component {
    // The leading colons are needed, since the method's name hides the type inside this struct.
    const ::Color& Color() const { return _color; }
    void SetColor(const ::Color& color) { _color = color; }
    float Level = 0;
    ::Color _color{1, 0, 0, 1};
};

TEST_F(TweenTest, EveryEaseBeginsAtTheStartAndEndsAtItsEnd) {
    for (const auto& [name, ease] : EaseNames()) {
        EXPECT_NEAR(At(ease, 0), 0, 1e-6) << name;
        // InOutFlash is the exception that returns to its start.
        EXPECT_EQ(At(ease, 1), ease == Ease::InOutFlash ? 0 : 1) << name;
    }
    // 1 - 0.5 cubed is 0.875, and for the next 2 * 0.25 * 0.25 is 0.125.
    EXPECT_FLOAT_EQ(At(Ease::OutCubic, 0.5f), 0.875f);
    EXPECT_FLOAT_EQ(At(Ease::InOutQuad, 0.25f), 0.125f);
    EXPECT_GT(At(Ease::OutBack, 0.7f), 1);
}

TEST_F(TweenTest, CurvesComeFromContent) {
    struct Case {
        const char* text;
        // The values at 0.5 and at 9. The latter lies beyond the last key, where the curve keeps
        // its last value.
        float half, end;
    } cases[] = {{"3", 3, 3},
                 {"\"Linear\"", 0.5f, 1},
                 {"[[0, 0], [1, 4]]", 2, 4},
                 {"[[0, 1, 0, 0], [1, 0, 0, 0]]", 0.5f, 0},
                 {"[[0, 0], [0.5, 7], [1, 0]]", 7, 0}};
    for (const auto& [text, half, end] : cases) {
        Curve curve, again;
        FromJson(text, curve);
        EXPECT_FLOAT_EQ(curve.At(0.5f), half) << text;
        EXPECT_FLOAT_EQ(curve.At(9), end) << text;
        // Writing and reading back must give an equal curve, whichever form it was written in.
        FromJson(ToJson(curve), again);
        EXPECT_EQ(curve, again) << text;
    }
    Curve curve;
    for (const char* wrong : {"\"OutBounce\"", "[]", "[[1]]", "[[0, 0], [1, 1, 1]]", "{}"})
        EXPECT_THROW(FromJson(wrong, curve), JsonError) << wrong;
}

TEST_F(TweenTest, TurnsTheShortestWayOrAsOftenAsTold) {
    thing.SetRotation(350);
    Motion::Play(RotateTo(thing, 10, 1).Ease(Ease::Linear));
    Frame(0.5);
    // From 350 to 10 the short way is 20 upwards, so the angle passes 360 and ends at 370 rather
    // than jumping back.
    EXPECT_FLOAT_EQ(thing.Rotation(), 360);
    Frame(1);
    EXPECT_FLOAT_EQ(thing.Rotation(), 370);
    Motion::Play(RotateBy(thing, -730, 1));
    Frame(1);
    // RotateBy takes the amount as it is, full turns included: 370 - 730 = -360.
    EXPECT_FLOAT_EQ(thing.Rotation(), -360);
}

TEST_F(TweenTest, PunchesAndShakesComeToRestExactlyWhereTheyBegan) {
    thing.SetPosition({0.1f, 0.7f});
    thing.SetRotation(0.3f);
    thing.SetScale(1.1f);
    float least = 9, most = 0, moved = 0;
    Motion::Play(PunchPosition(thing, {10, 0}, 1, {.Vibrato = 7, .Elasticity = 0}));
    Motion::Play(PunchScale(thing, {1, 1}, 1));
    Motion::Play(ShakeRotation(thing, 20, 1));
    Motion::Play(ShakePosition(scene->Create("other"), {3, 3}, 0.2f));
    for (int i = 0; i < 59; ++i) {
        Frame();
        least = std::min(least, thing.Position().x);
        most = std::max(most, thing.Position().x);
        moved = std::max(moved, std::abs(thing.Rotation()));
    }
    EXPECT_NEAR(least, 0.1f, 1e-4);  // without elasticity never past the start
    EXPECT_NEAR(most, 10.1f, 0.4f);
    EXPECT_GT(moved, 5);
    // The start of 0.3 plus the strength of 20.
    EXPECT_LE(moved, 20.3f);
    Frame(0.1);
    // Compared exactly: adding and taking away offsets would leave rounding errors in values such
    // as 0.1, so the start itself must be put back.
    EXPECT_EQ(thing.Position(), Vec2(0.1f, 0.7f));
    EXPECT_EQ(thing.Rotation(), 0.3f);
    EXPECT_EQ(thing.Scale(), Vec2(1.1f));
}

TEST_F(TweenTest, PathsPassAllPointsAtAnEvenPaceAndJumpsLand) {
    thing.SetPosition({1, 0});
    const Vec2 points[] = {{2, 3}, {8, 3}, {9, -1}};
    Motion::Play(MoveAlong(thing, points, 1).Ease(Ease::Linear));
    Vec2 last(1, 0);
    float shortest = 9, longest = 0, nearest = 9;
    for (int i = 0; i < 100; ++i) {
        Frame(0.01);
        const float step = glm::distance(thing.Position(), last);
        shortest = std::min(shortest, step);
        longest = std::max(longest, step);
        nearest = std::min(nearest, glm::distance(thing.Position(), points[1]));
        last = thing.Position();
    }
    EXPECT_EQ(last, points[2]);
    // The middle point is passed closer than one step, so the path does not cut the corner.
    EXPECT_LT(nearest, longest);
    // Steps may differ by less than a tenth, although the stretches between the points differ in
    // length.
    EXPECT_GT(shortest, longest * 0.9f);

    Motion::Play(JumpTo(thing, {13, -1}, 5, 2, 1));
    // Two jumps of half a second, each 2 wide and 5 high, starting from 9, -1. A quarter second is
    // the top of the first: x = 10, y = -1 + 5 = 4.
    const std::pair<double, Vec2> places[] = {{0.25, {10, 4}}, {0.25, {11, -1}}, {0.25, {12, 4}}, {0.25, {13, -1}}};
    for (const auto& [seconds, place] : places) {
        Frame(seconds);
        EXPECT_NEAR(glm::distance(thing.Position(), place), 0, 1e-4);
    }
}

TEST_F(TweenTest, StartValuesAreReadWhenItBeginsUnlessTold) {
    Motion::Play(MoveTo(thing, {10, 0}, 1).Ease(Ease::Linear).Delay(1));
    Motion::Play(RotateTo(thing, 10, 1).Ease(Ease::Linear).From(0.0f));
    thing.SetPosition({4, 0});
    thing.SetRotation(99);
    Frame(0.5);
    // From fixes the start at 0, so the 99 set before the first frame has no effect.
    EXPECT_EQ(thing.Rotation(), 5);
    Frame(1);
    // The start is read after the delay, when x is already 4. Half of the way to 10 is 7.
    EXPECT_FLOAT_EQ(thing.Position().x, 7);
}

TEST_F(TweenTest, ReachesMembersFunctionsAndOnePartOfAColour) {
    Lamp& lamp = thing.Add<Lamp>();
    const Ref<Lamp> watched = &lamp;
    float own = 3;
    Motion::Play(FadeTo(watched, 0, 1).Ease(Ease::Linear));
    Motion::Play(Change<&Lamp::Level>(&lamp, 4, 1).Ease(Ease::Linear));
    Motion::Play(Change(
                     &lamp, [&] { return own; }, [&](float v) { own = v; }, 5.0f, 1)
                     .Ease(Ease::Linear));
    Motion::Play(MoveTo(watched, {2, 0}, 1));  // its object
    // Set after the fade was started: only the alpha is changed, so the green must remain.
    lamp.SetColor({0, 1, 0, 1});
    Frame(0.5);
    EXPECT_EQ(lamp.Color(), Color(0, 1, 0, 0.5f));
    EXPECT_EQ(lamp.Level, 2);
    EXPECT_EQ(own, 4);
    // The tween of the local value is tied to the lamp as well, so it must stop changing that
    // value once the lamp is gone.
    thing.Destroy();
    Frame(0.1);
    const float last = own;
    Frame(0.1);
    EXPECT_EQ(own, last);
    EXPECT_EQ(motion.Count(), 0);
    EXPECT_FALSE(Motion::Play(FadeTo(watched, 1, 1)).IsPlaying());  // gone before it began
}

}  // namespace
