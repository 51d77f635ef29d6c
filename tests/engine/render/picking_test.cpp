/*
 * Places colliders in a scene and asks `Picking` what lies under a point. The helper `At` turns
 * the hits into one string, each name followed by a space, so a check covers both which objects
 * were hit and in what order. Nothing is drawn, so no screen is needed.
 */
#include "engine/scene/picking.h"

#include "engine/render/components/sprite_renderer.h"
#include "engine/scene/fixture.h"

namespace {

class PickingTest : public SceneTest {
protected:
    template <class T>
    T& Add(const std::string& name, Vec2 at, int layer = Layers::Unit) {
        Object& object = scene->Create(name);
        object.Layer = layer;
        object.SetPosition(at);
        return object.Add<T>();
    }
    std::string At(Vec2 point, unsigned mask = ~0u) {
        picking.At(point, mask, hits);
        std::string names;
        for (const auto& hit : hits) names += hit.object->Name + " ";
        return names;
    }
    Picking picking;
    std::vector<Picking::Hit> hits;
};

TEST_F(PickingTest, FindsShapesWhereTheirObjectsStand) {
    Add<CircleCollider>("circle", {0, 0}).Radius = 1;
    auto& box = Add<BoxCollider>("box", {1, 0}, Layers::Zones);
    box.Offset = {0, 1};
    auto& ring = Add<PolygonCollider>("ring", {10, 0});
    // The second path is a hole: (10, 0) lies in it, while (11.5, 0) lies between the two.
    ring.Paths = {{{-2, -2}, {2, -2}, {2, 2}, {-2, 2}}, {{-1, -1}, {1, -1}, {1, 1}, {-1, 1}}};
    EXPECT_EQ(At({0.6f, 0.6f}), "circle box ");
    EXPECT_EQ(At({0.6f, 0.6f}, Layers::Mask(Layers::Zones)), "box ");
    EXPECT_EQ(At({0.9f, 0.9f}), "box ");
    EXPECT_EQ(At({10, 0}), "");
    EXPECT_EQ(At({11.5f, 0}), "ring ");
    // At half width the ring reaches from 9 to 11 and its hole from 9.5 to 10.5.
    ring.GetObject().SetScale({0.5f, 1});
    EXPECT_EQ(At({11.5f, 0}), "");
    EXPECT_EQ(At({10.7f, 0}), "ring ");
    box.SetEnabled(false);
    EXPECT_EQ(At({0.9f, 0.9f}), "");
}

TEST_F(PickingTest, FollowsTheOutlineOfTheSpriteAndTellsItsOrder) {
    Sprite flag;
    flag.Outline = {{0, 0}, {2, 0}, {2, 1}, {0, 1}};
    auto& shown = Add<SpriteRenderer>("flag", {0, 0});
    // It has no paths of its own, so it takes the outline of the sprite and finds nothing before
    // there is one.
    shown.GetObject().Add<PolygonCollider>();
    EXPECT_EQ(At({1, 0.5f}), "");
    shown.SetSprite(&flag);
    shown.SetSorting(0, 7);
    EXPECT_EQ(At({1, 0.5f}), "flag ");
    EXPECT_EQ(hits[0].order, 7);
    shown.MirrorX = true;
    // Mirrored, the flag reaches from -2 to 0, so only the second point adds its name.
    EXPECT_EQ(At({1, 0.5f}) + At({-1, 0.5f}), "flag ");
}

}  // namespace
