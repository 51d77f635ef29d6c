/*
 * Checks a path of curve segments, stored as anchors at every third index with two control points
 * between them. An open path of n segments has 3n + 1 points, a closed one 3n. The tests change
 * the path and compare its points, partly as text.
 */
#include "foundation/flight/path_curve.h"

#include "engine/scene/fixture.h"

namespace {

std::string PointsOf(const PathCurve& path) {
    std::string text;
    // Adding 0.0f turns a negative zero into a plain one, which would otherwise print as -0.
    for (int i = 0; i < path.NumPoints(); ++i)
        text += fmt::format("{:.4g},{:.4g} ", path[i].x + 0.0f, path[i].y + 0.0f);
    return text;
}

class PathCurveTest : public SceneTest {
protected:
    PathCurve path;
};

TEST_F(PathCurveTest, GrowsSplitsAndShrinksByWholeSegments) {
    EXPECT_EQ(PointsOf(path), "-1,0 -0.5,0.5 0.5,-0.5 1,0 ");
    EXPECT_EQ(path.NumSegments(), 1);
    path.DeleteSegment(0);
    EXPECT_EQ(path.NumSegments(), 1) << "the last segment stays";

    path.AddSegment({3, 1});
    // The first new control mirrors the last one through the anchor, 2 * (1, 0) - (0.5, -0.5) =
    // (1.5, 0.5); the second lies halfway from there to (3, 1).
    EXPECT_EQ(PointsOf(path), "-1,0 -0.5,0.5 0.5,-0.5 1,0 1.5,0.5 2.25,0.75 3,1 ");
    path.SplitSegment({0, 0}, 0);
    EXPECT_EQ(path.NumSegments(), 3);
    EXPECT_EQ(path[3], Vec2(0, 0));
    // The argument is the index of an anchor, not of a segment: 3 takes out the anchor made by the
    // split and the control on either side.
    path.DeleteSegment(3);
    EXPECT_EQ(PointsOf(path), "-1,0 -0.5,0.5 0.5,-0.5 1,0 1.5,0.5 2.25,0.75 3,1 ");
    path.DeleteSegment(6);
    EXPECT_EQ(PointsOf(path), "-1,0 -0.5,0.5 0.5,-0.5 1,0 ");

    path.SetClosed(true);
    EXPECT_EQ(PointsOf(path), "-1,0 -0.5,0.5 0.5,-0.5 1,0 1.5,0.5 -1.5,-0.5 ");
    EXPECT_EQ(path.GetPointsInSegment(1)[3], path[0]);
    path.DeleteSegment(0);
    EXPECT_EQ(path.NumSegments(), 2);
    path.SetClosed(false);
    EXPECT_EQ(path.NumPoints(), 4);
}

TEST_F(PathCurveTest, ControlsKeepTheWaySmooth) {
    path.AddSegment({3, 0});
    path.MovePoint(3, {1, 1});
    EXPECT_EQ(path[2], Vec2(0.5f, 0.5f)) << "an anchor takes its controls along";
    EXPECT_EQ(path[4], Vec2(1.5f, 1.5f));
    path.MovePoint(2, {0, 1});
    // The control keeps its distance of sqrt(0.5) from the anchor (1, 1) and turns to face away
    // from (0, 1).
    EXPECT_NEAR(path[4].x, 1 + std::sqrt(0.5f), 1e-5) << "the control behind the anchor stays on the line";
    EXPECT_NEAR(path[4].y, 1, 1e-5);

    path.SetAutoSetControlPoints(true);
    const std::string smooth = PointsOf(path);
    path.MovePoint(2, {9, 9});
    EXPECT_EQ(PointsOf(path), smooth);
    path.AddSegment({5, 2});
    const int last = path.NumPoints() - 1;
    EXPECT_EQ(path[1], (path[0] + path[2]) * 0.5f);
    EXPECT_EQ(path[last - 1], (path[last] + path[last - 2]) * 0.5f);
}

TEST_F(PathCurveTest, EndsWhereItsElementIs) {
    path.MovePoint(0, {5, 5});
    EXPECT_EQ(path[0], Vec2(-1, 0));
    ASSERT_EQ(logged.size(), 1u);
    EXPECT_EQ(logged[0], "Not set end rect Transform ");
    Object& counter = scene->Create("counter");
    auto& element = counter.Add<RectTransform>();
    counter.SetWorldPosition({7, 3});
    path.SetEndRectTransform(&element);
    // Setting the element moves point 0 there at once, and later moves of that point ignore the
    // position passed.
    EXPECT_EQ(path[0], Vec2(7, 3));
    counter.SetWorldPosition({8, 3});
    path.MovePoint(0, {5, 5});
    EXPECT_EQ(path[0], Vec2(8, 3));
}

}  // namespace
