/*
 * Checks the plain geometry of roads without starting the game: how sides relate to points and to
 * each other, where cars and walkers go beside a road, and which picture belongs to a set of links
 * and a crosswalk.
 */
#include <gtest/gtest.h>

#include <glm/geometric.hpp>

#include "gamedata/world/vector_extension.h"
#include "roads/tiles/road_help_service.h"

namespace {

using namespace RoadHelpService;
using VectorExtension::toWorldDimension;

void ExpectSamePoint(Vec2 point, Vec2 expected) {
    EXPECT_LT(glm::distance(point, expected), 1e-4f) << point.x << ", " << point.y;
}

TEST(RoadGeometry, SidesAgreeWithTheGrid) {
    for (const Side side : AllSides) {
        const Vec2 ahead = PointFromDistanceBySide(side, Vec2(0), 1);
        ExpectSamePoint(ahead, toWorldDimension(FactsOf(side).Step * 2));
        EXPECT_EQ(GetSideByWorldPoint(Vec2(0), ahead), side);
        EXPECT_EQ(GetSideByWorldPoint(ahead, Vec2(0)), GetOppositeSide(side));
        // Two turns in the same sense make a half circle. The next two lines show that the order
        // of the sides matters: swapping them turns an outer curve into one that is not.
        EXPECT_EQ(GetTurnSide(GetTurnSide(side)), GetOppositeSide(side));
        EXPECT_TRUE(IsOutRotation(GetStateBySides(GetTurnSide(side), side)));
        EXPECT_FALSE(IsOutRotation(GetStateBySides(side, GetTurnSide(side))));
    }
    EXPECT_EQ(GetSideByWorldPoint(Vec2(0), {0, -1}), Side::Down) << "as far along x as along y";
    EXPECT_THROW(GetOppositeSide(Side::None), std::invalid_argument);
    EXPECT_EQ(GetSortingOrder(toWorldDimension(Vec2(3.9f, 2.2f))), 100);
    EXPECT_EQ(GetSortingOrder(toWorldDimension(Vec2(-0.5f, 0.5f))), 0);
}

TEST(RoadGeometry, CarsKeepRightAndWalkersTheirPavement) {
    ExpectSamePoint(GetRightLeftMovePoint(Side::Up, Vec2(0), 0.0005f), {0.25245f, -0.1254372f});
    ExpectSamePoint(GetRightLeftMovePoint(Side::Down, Vec2(0)), toWorldDimension(Vec2(-1.3f, 0)));
    ExpectSamePoint(GetRightLeftMovePoint(Side::Left, Vec2(0), 0.3f), toWorldDimension(Vec2(0, -0.6f)));

    const Vec2 node = toWorldDimension(Int2(0, -12));
    // The node lies at y = -12 and both walkers come from y = 0. They end at y = -9, three cells
    // short of it, and keep their own x of -3 or 3.
    for (const int x : {-3, 3})
        ExpectSamePoint(GetCitizenMovePoint(Side::Up, toWorldDimension(Int2(x, 0)), node, Vec2(0)),
                        toWorldDimension(Int2(x, -9)));
}

TEST(RoadGeometry, LooksExistForLinkedTilesAndStraightCrosswalks) {
    const auto picture = [](RoadType kind, const char* id, Side crossWalk) {
        const auto look =
            RoadConfigData::Find(kind, RoadChararacteristic::GetRoadChararacteristicFromId(id), crossWalk);
        return look ? look->RoadSprite : "none";
    };
    // The digits stand for up, left, right and down: "0111" gives the picture ending in lrd. A
    // crosswalk needs a link on its side, so the left-right piece "0110" has one at the right but
    // none at the top.
    EXPECT_EQ(picture(RoadType::Dirty, "0111", Side::None), "dirt_lrd");
    EXPECT_EQ(picture(RoadType::WithCross, "0110", Side::Right), "road_lr_zebra_r");
    EXPECT_EQ(picture(RoadType::WithCross, "0110", Side::Up), "none");
    EXPECT_EQ(picture(RoadType::WithoutCross, "1100", Side::Up), "none");
    EXPECT_EQ(picture(RoadType::Dirty, "0000", Side::None), "none");
    // A side is named only for a tile with a single link; with two the answer is None.
    EXPECT_EQ(GetRoadOneConnectionSide("0010"), Side::Right);
    EXPECT_EQ(GetRoadOneConnectionSide("1100"), Side::None);
}

}  // namespace
