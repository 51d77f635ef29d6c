/*
 * Checks what `DrawList` records, as vertices, indices, batches and clips, without a window or a
 * renderer. One test cuts a bordered sprite into slices; the other follows when drawing calls
 * share a batch and what happens to clips when one list is appended to another.
 */
#include "engine/render/draw_list.h"

#include "fixture.h"

namespace {

TEST(DrawListTest, NineSlicesKeepTheirCornersAndShrinkThemWhenThereIsNoRoom) {
    Sprite sprite;
    sprite.Uv = {{0, 1}, {1, 0}};
    sprite.Bounds = {{0, 0}, {40, 20}};
    sprite.Border = {10, 5, 10, 5};
    const auto slices = [&](Vec2 size) {
        DrawList list;
        list.Sprite(sprite, Rect{{0, 0}, size}, {});
        return std::vector(list.Vertices().begin(), list.Vertices().end());
    };
    const auto large = slices({100, 50});
    ASSERT_EQ(large.size(), 9u * 4);
    EXPECT_EQ(large[2].Position, Vec2(10, 5));  // the lower left corner's inner end
    // The inner end lies at 10 / 40 = 0.25 of the width and 5 / 20 of the height, counted down
    // from 1.
    EXPECT_EQ(large[2].Uv, Vec2(0.25f, 0.75f));
    EXPECT_EQ(large.back().Position, Vec2(90, 50));
    // Borders of 20 in a width of 10 shrink by half in both directions, so the corner of 10 x 5
    // becomes 5 x 2.5. Two columns of three rows remain.
    const auto small = slices({10, 50});  // half as wide as both borders: no middle column, lower corners
    ASSERT_EQ(small.size(), 6u * 4);
    EXPECT_EQ(small[2].Position, Vec2(5, 2.5f));
    EXPECT_EQ(small[2].Uv, Vec2(0.25f, 0.75f));
    EXPECT_TRUE(slices({0, 50}).empty());
}

TEST(DrawListTest, NeedsANewBatchOnlyWhereSomethingChanges) {
    Sprite sprite;
    Material material("any");
    DrawList list;
    const auto add = [&] { list.Sprite(sprite, {}); };
    add();
    add();
    list.SetMaterial(&material);
    list.SetMaterial(nullptr);  // back before anything was drawn with it
    add();
    EXPECT_EQ(list.Batches().size(), 1u);
    list.PushClip({{0, 0}, {10, 10}});
    list.PushClip({{5, 5}, {20, 20}});
    add();
    // Clips narrow each other: only the part common to both is left.
    EXPECT_EQ(list.Batches().back().clip, (Rect{{5, 5}, {10, 10}}));
    list.PopClip();
    list.PopClip();
    add();
    EXPECT_EQ(list.Batches().size(), 3u);

    DrawList whole;
    whole.PushClip({{0, 0}, {100, 7}});
    whole.Append(list, Placement::Of({1, 1}, 0, {1, 1}));
    whole.PopClip();
    ASSERT_EQ(whole.Batches().size(), 3u);
    // Moved by (1, 1) the clip is (6, 6) to (11, 11), and the outer clip cuts its top to 7.
    EXPECT_EQ(whole.Batches()[1].clip, (Rect{{6, 6}, {11, 7}}));
    EXPECT_EQ(whole.Indices().back(), list.Indices().back());
}

}  // namespace
