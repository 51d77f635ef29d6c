/*
 * Runs the coin, fade and curve animations on objects made from small templates, and looks at
 * positions and transparency at chosen moments. The durations stand in the templates, and the
 * waits are placed just before and just after them, so a change to one needs a change to the
 * other. Component types are registered before Make, because the templates name them.
 */
#include <glm/geometric.hpp>

#include "fixture.h"
#include "ui/framework/animations/animation_makers.h"
#include "ui/framework/animations/bezier_move.h"

namespace {

/// Coins fly along their points, jump down to one side, and pictures fade in turn or together.
TEST_F(WidgetTest, TemplatesHoldTheNumbersOfAnimations) {
    ComponentTypes::Get().Register<CoinsFly, CoinsJump, FadeElements>();
    Object& object = Make(
        R"({ "size": [9, 9], "CoinsFly": { "points": ["#a", "#b"], "durationMin": 1, "durationMaxn": 2 }, "CoinsJump": {},
        "FadeElements": { "duration": 0.5 }, "children": [ { "name": "a", "size": [9, 9], "offset": [0, 100], "Image": {} }, { "name": "b", "size": [9, 9], "offset": [90, 20], "Image": {} } ] })");
    Object& coin = MakeImage();
    object.Get<CoinsFly>()->Animation(coin, nullptr);
    // A flight lasts between 1 and 2 seconds. At 0.9 it cannot have ended, and at 0.9 + 1.2 = 2.1
    // it must have.
    Wait(0.9);
    EXPECT_NE(coin.WorldPosition(), object.Find("b")->WorldPosition());
    Wait(1.2);
    EXPECT_NEAR(glm::distance(coin.WorldPosition(), object.Find("b")->WorldPosition()), 0, 0.01);

    // The jump is measured from where the flight has left the coin, since its direction to the
    // left or right is not fixed, only its range.
    const Vec2 before = coin.Position();
    object.Get<CoinsJump>()->Animation(coin);
    Wait(0.6);
    const Vec2 way = coin.Position() - before;
    EXPECT_TRUE(std::abs(way.x) >= 10 && std::abs(way.x) <= 100) << way.x;
    EXPECT_TRUE(way.y <= -300 && way.y >= -330) << way.y;

    const std::vector<Image*> pictures = object.AllBelow<Image>();
    // With false the pictures fade one after the other, 0.5 s each. At 0.55 the first is done and
    // the second has barely begun; at 1.05 both are at 0.2.
    object.Get<FadeElements>()->Animation(pictures, 0.2f, false);
    Wait(0.55);
    EXPECT_FLOAT_EQ(pictures[0]->Alpha(), 0.2f);
    EXPECT_GT(pictures[1]->Alpha(), 0.5f);
    Wait(0.5);
    EXPECT_FLOAT_EQ(pictures[1]->Alpha(), 0.2f);
}

/// It follows the curve backwards, to where the element at its end is by then.
TEST_F(WidgetTest, ABezierFlightEndsAtAnElement) {
    ComponentTypes::Get().Register<BezierCurve, BezierMove>();
    // The curve's last point lies 600 to the left of its first, just as the bread at -300 lies
    // from the goal at 300. Followed backwards, it therefore begins where the bread stands.
    Object& object = Make(
        R"({ "size": [9, 9], "BezierCurve": { "path": { "points": [[0, 0], [0, 400], [-500, 500], [-600, 0]] }, "end": "#goal" },
        "children": [ { "name": "goal", "size": [9, 9], "offset": [300, 0] }, { "name": "bread", "size": [9, 9], "offset": [-300, 0], "BezierMove": { "curve": "#widget" } } ] })");
    Object &bread = *object.Find("bread"), &goal = *object.Find("goal");
    int landings = 0;
    auto& flight = *bread.Get<BezierMove>();
    flight.SetCurve(*object.Get<BezierCurve>(), true, false, [&] { ++landings; });
    const Vec2 start = bread.WorldPosition();
    flight.Play();
    // Play must not make the bread jump before the first frame.
    EXPECT_NEAR(glm::distance(bread.WorldPosition(), start), 0, 0.01);
    Wait(0.5);
    // At its middle this cubic curve is (3 x 400 + 3 x 500) / 8 = 337 high, so a height over 100
    // tells the curve from a straight line.
    EXPECT_GT(bread.WorldPosition().y, 100);
    // The goal moves in mid-flight, so an end that was worked out at the start would miss it. The
    // landing is also reported just once.
    goal.SetPosition({200, 50});
    Wait(0.6);
    EXPECT_NEAR(glm::distance(bread.WorldPosition(), goal.WorldPosition()), 0, 0.01);
    EXPECT_EQ(landings, 1);
}

}  // namespace
