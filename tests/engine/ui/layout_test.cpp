/*
 * Checks the layout of the interface by worked numbers: rectangles hung on anchors and following
 * their parents, the scaling of the screen canvas, groups and lists that place their children, and
 * what is drawn again after a change. Objects are made from template text and then compared in the
 * coordinates of their parent or of the canvas, which has its origin in the centre and y pointing
 * up. Where a group has to place its children first, Rebuild or Step comes before the comparison.
 */
#include "engine/ui/layout.h"

#include <glm/geometric.hpp>

#include "engine/ui/graphic.h"
#include "fixture.h"

namespace {

std::string Text(const Rect& r) {
    return fmt::format("{}, {} to {}, {}", r.Min.x, r.Min.y, r.Max.x, r.Max.y);
}
void ExpectRect(const RectTransform& area, Rect expected, const std::string& what) {
    const Rect got = area.InParent();
    EXPECT_TRUE(glm::distance(got.Min, expected.Min) < 0.01f && glm::distance(got.Max, expected.Max) < 0.01f)
        << what << ": " << Text(got) << " instead of " << Text(expected);
}

class LayoutTest : public InterfaceTest {};

TEST_F(LayoutTest, RectanglesHangOnTheirAnchors) {
    // In a parent that reaches from (-200, -100) to (200, 100).
    const struct {
        // Put into the text of the child. An inset counts from left, top, right and bottom: [10,
        // 20, 30, 40] on a stretched child gives -200 + 10, 100 - 20, 200 - 30 and -100 + 40.
        // Along a stretched axis the size is ignored. Without a pivot of its own a child takes one
        // that matches its anchor, so "left" with an offset of 10 starts at -190.
        const char* fields;
        Rect expected;
    } cases[] = {
        {R"("size": [100, 50])", {{-50, -25}, {50, 25}}},
        {R"("anchor": "left", "size": [100, 50], "offset": [10, 5])", {{-190, -20}, {-90, 30}}},
        {R"("inset": [20, 10, 0, 0], "size": [100, 50], "anchor": "top left")", {{-180, 40}, {-80, 90}}},
        {R"("anchor": "top right", "pivot": [0.5, 0.5], "size": [40, 40])", {{180, 80}, {220, 120}}},
        {R"("anchor": "stretch", "size": [999, 999], "inset": [10, 20, 30, 40])", {{-190, -60}, {170, 80}}},
        {R"("anchor": "stretch top", "size": [1, 30], "inset": [10, 5, 10, 0])", {{-190, 65}, {190, 95}}},
        {R"("anchor": "stretch left", "size": [30, 1])", {{-200, -100}, {-170, 100}}},
        {R"("position": [7, 0], "size": [2, 2])", {{6, -1}, {8, 1}}},
        {R"("anchor": [0.25, 0, 0.5, 1], "inset": [0, 0, 5, 0])", {{-100, -100}, {-5, 100}}},
    };
    for (const auto& c : cases) {
        Object& parent =
            Make(std::string(R"({ "size": [400, 200], "children": [ { "name": "one", )") + c.fields + "} ] }");
        ExpectRect(Area(*parent.Find("one")), c.expected, c.fields);
    }
    // An unknown anchor is logged once, and the object is still made.
    Make(R"({ "anchor": "upwards" })");
    ASSERT_EQ(logged.size(), 1u);
    EXPECT_NE(logged[0].find("anchor"), std::string::npos);
}

TEST_F(LayoutTest, RectanglesFollowTheirParents) {
    Object& panel = Make(R"({ "size": [400, 200], "children": [
        { "name": "all", "anchor": "stretch", "inset": [10, 10, 10, 10], "children": [ { "name": "corner", "anchor": "top right", "size": [20, 20] } ] } ] })");
    RectTransform& corner = Area("all/corner");
    // Corner 2 is the top right one: half of 400 x 200 less the inset of 10 gives (190, 90).
    EXPECT_EQ(corner.WorldCorners()[2], Vec2(190, 90));
    Area(panel).SetSize({600, 300});
    EXPECT_EQ(corner.WorldCorners()[2], Vec2(290, 140));
    const auto corners = corner.LocalCorners();
    EXPECT_EQ((std::vector<Vec2>{corners.begin(), corners.end()}),
              (std::vector<Vec2>{{-20, -20}, {-20, 0}, {0, 0}, {0, -20}}));

    // Code and motion may also move the object itself, even just before the parent is resized.
    corner.GetObject().SetPosition(corner.GetObject().Position() - Vec2{5, 5});
    // The move by code has to be taken up as an anchored offset of -5 before the new size is
    // applied, or it would be lost.
    Area(panel).SetSize({800, 400});
    EXPECT_EQ(corner.AnchoredPosition(), Vec2(-5, -5));

    Object& other = Make(R"({ "size": [100, 100], "offset": [300, 0] })");
    // LocalPlace keeps the offset of -5 from the new parent's top right corner at (350, 50),
    // giving (345, 45). WorldPlace then keeps that point and derives the offset from the panel's
    // corner: 345 - 400 and 45 - 200.
    corner.GetObject().SetParent(&other, Keep::LocalPlace);
    EXPECT_EQ(corner.WorldCorners()[2], Vec2(345, 45));
    corner.GetObject().SetParent(&panel, Keep::WorldPlace);
    EXPECT_EQ(corner.WorldCorners()[2], Vec2(345, 45));
    EXPECT_EQ(corner.AnchoredPosition(), Vec2(-55, -155));
    Area(panel).SetPivot({0, 0});
    EXPECT_EQ(corner.AnchoredPosition(), Vec2(-55, -155));
}

TEST_F(LayoutTest, ScreenCanvasesShowAtLeastAWindowOfReferenceSize) {
    EXPECT_EQ(Area(*screen).Size(), Vec2(1920, 1080));
    Object& safe = Make(R"({ "anchor": "stretch", "SafeArea": {} })");
    // The smaller of the two scales wins: 720 / 1080 = 2/3 against 1600 / 1920, so the width
    // becomes 1600 / (2/3) = 2400 units. The insets of 60 pixels on the left and 20 below become
    // 90 and 30 units. At 1024 x 768 the width decides, and the height becomes 768 / (1024 / 1920)
    // = 1440.
    canvases.SetScreen({1600, 720}, {60, 0, 0, 20});
    EXPECT_EQ(Area(*screen).Size(), Vec2(2400, 1080));
    EXPECT_EQ(canvas->FromScreen({1600, 720}), Vec2(1200, 540));
    ExpectRect(Area(safe), {{-1110, -510}, {1200, 540}}, "safe area");
    canvases.SetScreen({1024, 768});
    EXPECT_EQ(Area(*screen).Size(), Vec2(1920, 1440));
}

TEST_F(LayoutTest, GroupsPlaceTheirChildren) {
    const char* three =
        R"("children": [ { "name": "a", "size": [50, 20] }, { "name": "b", "size": [70, 40], "LayoutElement": { "preferred": [90, -1] } },
        { "name": "gone", "active": false, "size": [9, 9] }, { "name": "free", "size": [1, 1], "LayoutElement": { "ignored": true } },
        { "name": "c", "size": [50, 20] } ])";
    // The hidden and the ignored child take no room. The preferred width of 90 counts for b only
    // where the group controls widths. In the second vertical group the 120 units left over from
    // 20 + 40 + 20 are shared equally, 40 for each. The first grid fits two columns, as three
    // would need 340 of 300 units; the second has two rows and fills column by column.
    const struct {
        const char* group;
        Rect a, b, c;
    } cases[] = {
        {R"("HorizontalGroup": { "spacing": 10, "padding": [5, 6, 0, 0] })",
         {{-145, 74}, {-95, 94}},
         {{-85, 54}, {-15, 94}},
         {{-5, 74}, {45, 94}}},
        {R"("HorizontalGroup": { "align": "center", "controlsWidth": true, "expandsHeight": true })",
         {{-95, -100}, {-45, 100}},
         {{-45, -100}, {45, 100}},
         {{45, -100}, {95, 100}}},
        {R"("VerticalGroup": { "spacing": 10, "expandsWidth": true, "padding": [0, 0, 100, 0] })",
         {{-150, 80}, {50, 100}},
         {{-150, 30}, {50, 70}},
         {{-150, 0}, {50, 20}}},
        {R"("VerticalGroup": { "expandsHeight": true, "align": "right" })",
         {{100, 40}, {150, 100}},
         {{80, -40}, {150, 40}},
         {{100, -100}, {150, -40}}},
        {R"("GridGroup": { "cell": [100, 50], "spacing": [20, 10] })",
         {{-150, 50}, {-50, 100}},
         {{-30, 50}, {70, 100}},
         {{-150, -10}, {-50, 40}}},
        {R"("GridGroup": { "cell": [100, 50], "rows": 2, "align": "bottom right" })",
         {{-50, -50}, {50, 0}},
         {{-50, -100}, {50, -50}},
         {{50, -50}, {150, 0}}},
    };
    for (const auto& c : cases) {
        Object& group = Make(std::string(R"({ "size": [300, 200], )") + c.group + ", " + three + "}");
        Area(group).Rebuild();
        ExpectRect(Area(*group.Find("a")), c.a, std::string(c.group) + " a");
        ExpectRect(Area(*group.Find("b")), c.b, std::string(c.group) + " b");
        ExpectRect(Area(*group.Find("c")), c.c, std::string(c.group) + " c");
    }
}

TEST_F(LayoutTest, ListsGrowWithWhatIsInTheirRows) {
    Object& list = Make(
        R"({ "size": [300, 10], "VerticalGroup": { "spacing": 5, "controlsHeight": true }, "SizeFitter": { "height": true }, "children": [
        { "name": "row", "size": [300, 1], "HorizontalGroup": { "padding": [0, 4, 0, 4] }, "children": [ { "name": "cell", "size": [40, 30] } ] },
        { "name": "last", "size": [300, 20] } ] })");
    const auto height = [&] {
        Area(list).Rebuild();
        return Area(list).Size().y;
    };
    // The row is its cell plus the padding above and below, 30 + 4 + 4. Spacing lies only between
    // children that are shown, so when one is hidden the 5 goes as well.
    EXPECT_EQ(height(), 38 + 5 + 20);
    Area("row/cell").SetHeight(50);
    EXPECT_EQ(height(), 58 + 5 + 20);
    list.Find("last")->SetActive(false);
    EXPECT_EQ(height(), 58);
    list.Find("row")->Destroy();
    list.Find("last")->SetActive(true);
    // No Rebuild here: the sweep removes the row, and Arrange then fits the list.
    Step();
    EXPECT_EQ(Area(list).Size().y, 20);
}

TEST_F(LayoutTest, CanvasesDrawAgainOnlyWhatHasChanged) {
    Object& panel = Make(
        R"({ "size": [300, 200], "CanvasGroup": {}, "children": [ { "name": "icon", "size": [30, 30], "Image": {} } ] })");
    DrawList list;
    const auto redraws = [&] {
        const int before = canvas->RedrawCount();
        canvas->Draw(list);
        return canvas->RedrawCount() - before;
    };
    redraws();
    EXPECT_EQ(redraws(), 0);
    scene->Create("something elsewhere");
    EXPECT_EQ(redraws(), 0);
    // Run in this order on the same panel: the icon is recoloured while it is still shown, and the
    // panel is destroyed last, with a sweep because no Step follows. Each change must cost exactly
    // one redraw and leave nothing for the next draw.
    const std::function<void()> changes[] = {
        [&] {
            panel.SetPosition({10, 0});
        },
        [&] { panel.SetRotation(5); },
        [&] {
            Area("icon").SetSize({40, 40});
        },
        [&] {
            panel.Find("icon")->Get<Image>()->SetColor({1, 0, 0});
        },
        [&] { panel.Get<CanvasGroup>()->SetAlpha(0.5f); },
        [&] { panel.Find("icon")->SetActive(false); },
        [&] { Make(R"({ "size": [1, 1], "Image": {} })"); },
        [&] { panel.SetLast(); },
        [&] { panel.Destroy(), scene->Sweep(); },
    };
    for (std::size_t i = 0; i < std::size(changes); ++i) {
        changes[i]();
        EXPECT_EQ(redraws(), 1) << "change " << i;
        EXPECT_EQ(redraws(), 0) << "change " << i;
    }
}

}  // namespace
