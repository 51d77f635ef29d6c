/*
 * Checks how zones are cut into triangles, textured, shown and lit. The triangulator and the
 * texture coordinates are tested on bare points with results worked out by hand. The zone tests
 * run in the loaded map and call the window handlers of the view directly, then let frames pass
 * until the colours have settled.
 */
#include "engine/render/components/sprite_renderer.h"
#include "world/fixture.h"
#include "world/zones/triangulator.h"
#include "world/zones/uv_calculator.h"

namespace {

// Adds up signed areas, so a triangle that turns the wrong way lowers the sum instead of hiding in
// it. For the triangle 3, 2, 1 of the square below, b is (2, 0) and c is (2, -2). Their cross
// product is -4, which adds 2.
float AreaOf(const std::vector<Vec2>& points, const std::vector<int>& triangles) {
    float area = 0;
    // Written as i + 2 < size, because size - 2 would wrap around for an empty list.
    for (std::size_t i = 0; i + 2 < triangles.size(); i += 3) {
        const Vec2 a = points[std::size_t(triangles[i])], b = points[std::size_t(triangles[i + 1])] - a,
                   c = points[std::size_t(triangles[i + 2])] - a;
        area -= (b.x * c.y - b.y * c.x) / 2;  // clockwise ones count as positive
    }
    return area;
}

}  // namespace

TEST(TriangulatorTest, FillsEachOutlineOnce) {
    const std::vector<Vec2> square{{0, 0}, {2, 0}, {2, 2}, {0, 2}};
    EXPECT_EQ(Triangulator(square).Triangulate(), (std::vector{3, 2, 1, 1, 0, 3}));
    EXPECT_TRUE(Triangulator({{0, 0}, {2, 0}}).Triangulate().empty());

    // A bay, drawn in either direction.
    std::vector<Vec2> bay{{0, 0}, {6, 0}, {6, 4}, {4, 4}, {4, 1}, {2, 1}, {2, 4}, {0, 4}};
    // The box of 6 x 4 has 24, and the notch of 2 x 3 takes away 6.
    EXPECT_FLOAT_EQ(AreaOf(bay, Triangulator(bay).Triangulate()), 18);
    std::ranges::reverse(bay);
    // The sum is still positive, so the triangles come out clockwise whichever way the outline was
    // drawn.
    EXPECT_FLOAT_EQ(AreaOf(bay, Triangulator(bay).Triangulate()), 18);

    const std::vector<Vec2> crossing{{0, 0}, {2, 2}, {2, 0}, {0, 2}};
    // Four points give at most two triangles, hence six indices.
    EXPECT_LE(Triangulator(crossing).Triangulate().size(), 6u) << "it comes to an end";
}

TEST_F(MapTest, ZonesComeWithTheirWorld) {
    ASSERT_EQ(UnitsManager::Cache().Zones().Size(), 2u);
    const auto &town = TerritoryViewComponent::Of(Zone(Town)), &wood = TerritoryViewComponent::Of(Zone(Wood));
    EXPECT_EQ(Zone(Wood).UnitData.IsZoneOpen(), false);
    EXPECT_FALSE(Zone(Town).Get<MeshRenderer>()->IsEnabled());
    EXPECT_TRUE(Zone(Wood).Get<MeshRenderer>()->IsEnabled());
    EXPECT_FALSE(town.IsInteractable()) << "an open zone is no place to tap";
    EXPECT_TRUE(wood.IsInteractable()) << "it borders the town";
    EXPECT_EQ(UnitsManager::GetZone.GetZoneByUnitPosition(VectorExtension::toWorldDimension(Vec2(6, 6))), &Zone(Wood));
    // The wood spans rows 4 to 8, so its middle is at 6.
    EXPECT_NEAR(wood.AimTargetPosition().y, VectorExtension::toWorldDimension(Vec2(6, 6)).y, 1e-3f);
    EXPECT_EQ(wood.AimTargetSize(), 0) << "nothing stands in it";
}

TEST_F(MapTest, AZoneIsLitWhileItsWindowIsOpen) {
    UnitBase& statue = Build(Statue, {6, 5});
    auto& wood = TerritoryViewComponent::Of(Zone(Wood));
    const auto& surface = *Zone(Wood).Get<MeshRenderer>();
    const auto& picture = *statue.Get<SpriteRenderer>();
    // A copy, since picture is a reference and follows each later change.
    const Color grey = picture.Tint;
    EXPECT_NE(grey, Color());

    wood.OnOpenWindow();
    // The statue changes at once, while the surface is given frames to reach its colour.
    EXPECT_EQ(picture.Tint, Color());
    for (int i = 0; i < 70; ++i) Frame();
    EXPECT_EQ(surface.Tint, Color(1, 1, 1));
    EXPECT_FLOAT_EQ(Zone(Wood).Get<LineRenderer>()->StartColor.A, 1);

    // Opened and closed again before it was lit: the last word counts.
    wood.OnOpenWindow();
    wood.OnCloseWindow();
    for (int i = 0; i < 70; ++i) Frame();
    EXPECT_EQ(surface.Tint, Color(0, 0, 0));
    EXPECT_EQ(picture.Tint, grey);
    // The zone is dark but still closed, so its surface stays visible.
    EXPECT_TRUE(surface.IsEnabled());

    // The flag is set before the view is told, and the surface is gone once the frames have
    // passed.
    Zone(Wood).UnitData.SetIsZoneOpen(true);
    wood.OnUpgradeReady();
    for (int i = 0; i < 70; ++i) Frame();
    EXPECT_FALSE(surface.IsEnabled());
}

TEST(UvCalculatorTest, TrianglesTakeThePictureFromWhereTheyFace) {
    // Every three points form a triangle, and the two axes it lies in are divided by the size of
    // 2. Facing forward, {4, 0, 0} gives {2, 0} from x and y; facing right, {0, 4, 0} gives {2, 0}
    // from y and z. The tenth point completes no triangle and gets zero, not {0.5, 0.5}.
    const std::vector<glm::vec3> corner{{0, 0, 0}, {4, 0, 0}, {0, 2, 0},  // forward
                                        {0, 0, 0}, {0, 4, 0}, {0, 0, 2},  // right
                                        {0, 0, 0}, {0, 0, 2}, {4, 0, 0},  // up
                                        {1, 1, 1}};                       // no triangle
    const std::vector<Vec2> uvs{{0, 0}, {2, 0}, {0, 1}, {0, 0}, {2, 0}, {0, 1}, {0, 0}, {0, 1}, {2, 0}, {0, 0}};
    EXPECT_EQ(UvCalculator::CalculateUVs(corner, 2), uvs);
}
