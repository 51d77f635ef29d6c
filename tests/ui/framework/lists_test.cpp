/*
 * Tests the scrolling lists, the wheel and the carousel with small numbered rows and named pages.
 * The lists switch on just the rows around the view, so most checks compare the range of active
 * rows with a scroll position and ask that no visible row is blank. The expected positions follow
 * from the row sizes and the spacing given to MakeList, and change with them. The wheel and the
 * carousel are moved by hand-made pointer events and button calls, with waits that match the
 * length of their slides.
 */
#include "engine/ui/canvases.h"
#include "fixture.h"
#include "support/long_list.h"
#include "ui/framework/lists/horisontal_scroll_with_dots.h"
#include "ui/framework/lists/scroll_controller.h"

namespace {

/// Three lists as the game has them: one down, one across, and one across in pairs.
class ListTest : public WidgetTest {
protected:
    // Both templates are written before the first Make, whose reload brings them in.
    ListTest() {
        ComponentTypes::Get().Register<NumberRow, NumberList>();
        content.Write("templates/row.json", R"({ "anchor": "stretch", "NumberRow": {} })");
        content.Write("templates/slot.json", R"({ "size": [9, 9], "LayoutElement": {} })");
    }
    // One template serves all three shapes. The content is tied to the edge where scrolling
    // starts, and grows along the scroll direction by its SizeFitter. Braces are doubled because
    // fmt reads single ones, and it prints the flags as true and false, as JSON wants them.
    NumberList& MakeList(Vec2 viewSize, bool isVertical, const std::string& group, Int2 rowSize, int count) {
        const char* rows = isVertical ? R"("anchor": "stretch top", "SizeFitter": { "height": true })"
                                      : R"("anchor": "stretch left", "pivot": [0, 1], "SizeFitter": { "width": true })";
        Object& object = Make(fmt::format(
            R"({{ "size": [{}, {}], "ScrollView": {{ "content": "#rows", "horizontal": {}, "vertical": {} }}, "NumberList": {{}},
                "children": [ {{ "name": "rows", {}, {} }} ] }})",
            viewSize.x, viewSize.y, !isVertical, isVertical, rows, group));
        auto& list = *object.Get<NumberList>();
        list.SetUp(rowSize, count);
        Wait(0.1);
        return list;
    }
    // Rows of 114 with 12 between them start every 126 units, so a view of 560 shows rows 0 to 4
    // and a part of none after them.
    NumberList& MakeColumn() {
        return MakeList({487, 560}, true, R"("VerticalGroup": { "spacing": 12, "expandsWidth": true })", {487, 114},
                        20);
    }
    // Slots of 246 with 12 between them start every 258 units, so five of them, the last cut off,
    // fill the view of 1130.
    NumberList& MakeStrip() {
        return MakeList({1130, 228}, false, R"("HorizontalGroup": { "spacing": 12 })", {246, 228}, 20);
    }
    // The view of 1020 is exactly four pairs wide: 4 x 246 + 3 x 12. With 41 items the last of the
    // 21 pairs has one item.
    NumberList& MakePairs() {
        return MakeList({1020, 216}, false, R"("GridGroup": { "cell": [246, 102], "spacing": [12, 12], "rows": 2 })",
                        {246, 102}, 41);
    }
    // Each scroll also checks for blank rows, so a bare call to it is already a test of that
    // place.
    void Scroll(NumberList& list, float position) {
        list.ScrollTo(position);
        Wait(0.1);
        EXPECT_EQ(list.Blank(), 0) << "at " << position;
    }
};

TEST_F(ListTest, OnlyTheRowsInViewAreOn) {
    NumberList& column = MakeColumn();
    // Row 5 starts at 630, below the view's end at 560, and is kept on as a spare.
    EXPECT_EQ(column.Active(), Int2(0, 5));
    Scroll(column, 170);
    EXPECT_EQ(column.Active(), Int2(0, 5));
    // Row 0 ends at 114, and half a row more makes 171. At 170 it is still on, and at 172 it is
    // dropped.
    Scroll(column, 172);
    EXPECT_EQ(column.Active(), Int2(1, 6));
    EXPECT_FALSE(column.IsAtStart);
    Scroll(column, 100);
    EXPECT_TRUE(column.IsAtStart);
}

/// Also after a jump over many rows, and in the same place after a refill, which makes no new views.
TEST_F(ListTest, NoRowIsBlankHoweverTheListIsMoved) {
    using Case = std::tuple<NumberList*, float, int>;
    // All three lists are built before the loop begins and stay on the canvas together. The places
    // lie far from the start, so each list jumps over many rows at once.
    for (const auto& [list, place, rows] :
         {Case(&MakeColumn(), 1240, 20), Case(&MakeStrip(), 2300, 20), Case(&MakePairs(), 2300, 41)}) {
        Scroll(*list, place);
        list->Refill(rows);
        Wait(0.1);
        EXPECT_EQ(list->Blank(), 0);
        EXPECT_EQ(list->Position(), place);
        // The count includes rows that are switched off. It equals the number of items, so the
        // refill has used the old views again.
        EXPECT_EQ(list->GetObject().AllBelow<NumberRow>(true).size(), std::size_t(rows));
    }
}

/// Its view ends exactly on a pair, so the next one is due before the first has passed the margin.
TEST_F(ListTest, AGridKeepsItsPairsWhole) {
    NumberList& pairs = MakePairs();
    // The content is 21 x 246 + 20 x 12 = 5406 wide, and less the view of 1020 that leaves 4386 as
    // the furthest place.
    Scroll(pairs, 4386);  // the odd one at the very end
    Scroll(pairs, 0);
    EXPECT_EQ(pairs.Active().x, 0);
    Scroll(pairs, 265);
    EXPECT_EQ(pairs.Active().x, 0);
    Scroll(pairs, 300);
    // Active counts items and not pairs, so dropping the first pair takes the start from 0 to 2 at
    // once.
    EXPECT_EQ(pairs.Active().x, 2);
    for (const float place : {560, 480, 220}) Scroll(pairs, place);
    EXPECT_EQ(pairs.Active().x, 0);

    pairs.Refill(41, 20);
    Wait(0.1);
    // Item 20 is in the pair that starts at 10 x 258 = 2580. At 2322, which is 9 x 258, it is the
    // second pair in view.
    EXPECT_EQ(pairs.Position(), 2322);
    EXPECT_EQ(pairs.Blank(), 0);
    Scroll(pairs, 4386);
    // Taking one item from 41 leaves 40, so the last column goes while the list stands at its very
    // end. Scrolling back from there must uncover nothing blank.
    pairs.Start(pairs.PushStack(39));
    pairs.Numbers.Remove(39);
    Scroll(pairs, 3000);
}

TEST_F(ListTest, ASearchedRowIsInView) {
    NumberList& column = MakeColumn();
    column.Refill(20, 10);
    Wait(0.1);
    // Row 10 starts at 10 x 126 = 1260, so it is at the top of the view.
    EXPECT_EQ(column.Position(), 1260);
    EXPECT_EQ(column.Blank(), 0);
    // A fill that just reaches the end has its row to spare too, or scrolling back would uncover a blank one.
    column.Refill(20, 17);
    Wait(1);
    // The list can go no further than 20 x 126 - 12 - 560 = 1948. Row 14 ends at 1878, just out of
    // view, and is the spare one.
    EXPECT_EQ(column.Active(), Int2(14, 19));
    Scroll(column, 1100);
}

TEST_F(ListTest, SingleRowsComeAndGo) {
    NumberList& column = MakeColumn();
    const auto numberAt = [&](std::size_t row) { return column.GetItems().at(row)->Number; };
    // The view of the row and the number behind it are removed separately, so both calls are
    // needed to keep the two in step.
    column.Start(column.PushStack(2));
    column.Numbers.Remove(2);
    Wait(0.1);
    // The later rows move up, so the range stays the same and place 2 now holds number 3.
    EXPECT_EQ(column.Active(), Int2(0, 5));
    EXPECT_EQ(numberAt(2), 3);
    column.AddByIndex(77, 1, 77);
    Wait(0.1);
    EXPECT_EQ(numberAt(1), 77);
    EXPECT_EQ(numberAt(2), 1);
    column.AddByIndex(77, 0, 77);  // it has one with that key
    EXPECT_EQ(numberAt(0), 0);
}

/// Three rows in a view of five leave two empty slots in view, and one that a longer fill has left beyond it.
TEST_F(ListTest, AShortListShowsEmptySlots) {
    NumberList& strip = MakeStrip();
    // Three slots have no row in them. Those that hold one have a child and are not counted below.
    strip.Refill(3);
    Wait(0.1);
    EXPECT_EQ(strip.Active(), Int2(0, 2));
    const auto& slots = strip.Get<ScrollView>()->Content()->GetObject().Children();
    EXPECT_EQ(
        std::ranges::count_if(slots, [](const auto& slot) { return slot->IsActive() && slot->Children().empty(); }), 3);
    strip.Refill(0);
    // Int2(-1) sets both ends to -1, which is how a list without rows reports its range.
    EXPECT_EQ(strip.Active(), Int2(-1));

    strip.CleanUp();  // and rows that arrive later
    // The process is a routine that fills the list over some frames, so the range and the number
    // of rows are checked only after a second.
    strip.Start(strip.InitializeProcess(30, -1, true, true));
    Wait(1);
    EXPECT_EQ(strip.Active(), Int2(0, 5));
    EXPECT_EQ(strip.GetItems().size(), 30u);
}

/// Four bubbles, 100 apart. One that has run too far comes round to the other end.
TEST_F(WidgetTest, AWheelSettlesInAThirdOfASecondAndHasNoEnd) {
    Object& drum = Make(R"({ "size": [9, 9], "children": [ { "name": "a", "anchor": "center", "size": [9, 9] },
        { "name": "b", "anchor": "center", "size": [9, 9] }, { "name": "c", "anchor": "center", "size": [9, 9] }, { "name": "d", "anchor": "center", "size": [9, 9] } ] })");
    std::vector<Ref<RectTransform>> bubbles;
    for (const auto& child : drum.Children()) bubbles.emplace_back(RectTransform::Of(*child));
    std::string chosen;
    // The callback notes the name of the bubble that the wheel has chosen, which is all the test
    // looks at.
    ScrollController wheel(bubbles, 100, 0.5f, {}, [&](RectTransform& bubble) { chosen = bubble.GetObject().Name; });
    wheel.SetDefaultPositions();
    wheel.SetItemsPositions();
    wheel.CheckItemsBorders();
    EXPECT_EQ(chosen, "a");

    wheel.OnButtonMoveClick(true);
    // After 0.25 s the move is still under way and the old choice stands. At 0.4 s it is over.
    Wait(0.25);
    EXPECT_EQ(chosen, "a");
    Wait(0.15);
    EXPECT_EQ(chosen, "b");

    // A movement of 0.4 is too small to count as a drag, so the wheel stays free.
    wheel.OnDrag({.Kind = PointerKind::Drag, .Position = {0, 0.4f}, .Delta = {0, 0.4f}, .Dragged = {}});
    EXPECT_FALSE(wheel.IsDrag);
    // From b the wheel is pulled back by 70 of the 100 between two bubbles, which is nearer to a,
    // so on release it settles there.
    wheel.OnDrag({.Kind = PointerKind::Drag, .Position = {0, -70}, .Delta = {0, -70}, .Dragged = {}});
    wheel.OnButtonMoveClick(true);  // not while a finger holds it
    wheel.OnDragEnd({.Kind = PointerKind::EndDrag, .Dragged = {}});
    Wait(0.4);
    EXPECT_EQ(chosen, "a");

    // Four steps over four bubbles end at the first again, so each bubble has to come round in its
    // turn.
    for (const char* next : {"b", "c", "d", "a"}) {
        wheel.OnButtonMoveClick(true);
        Wait(0.4);
        EXPECT_EQ(chosen, next);
    }
}

// Adds nothing to the interface. It gives the pages a type that can be registered and named in a
// template.
class TestPage : public IHorisontalScrollWithDotsElement {};

TEST_F(WidgetTest, ACarouselWantsARealSwipeAndComesRound) {
    ComponentTypes::Get().Register<HorisontalScrollWithDots, PointNavigator, TestPage>();
    content.Write("templates/dot.json", R"({ "size": [9, 9], "Image": {}, "Button": {} })");
    Object& object = Make(R"({ "size": [900, 300], "Image": {}, "PointerTriggers": {}, "HorisontalScrollWithDots": {
            "pointNavigator": "#dots", "leftAnchor": "#left", "focusAnchor": "#focus", "rightAnchor": "#right", "eventTrigger": "#widget",
            "previousButton": "#previous", "nextButton": "#next" }, "children": [
        { "name": "left", "offset": [-600, 0] }, { "name": "focus", "offset": [0, 0] }, { "name": "right", "offset": [600, 0] },
        { "name": "a", "size": [9, 9], "TestPage": {} }, { "name": "b", "size": [9, 9], "TestPage": {} }, { "name": "c", "size": [9, 9], "TestPage": {} },
        { "name": "previous", "size": [9, 9] }, { "name": "next", "size": [9, 9] },
        { "name": "dots", "size": [99, 9], "PointNavigator": { "pointParent": "#dots", "pointOrigin": "dot" } } ] })");
    HorisontalScrollWithDots::Params params;
    // The pages go in as they stand in the template, so the order is a, b, c.
    for (TestPage* page : object.AllBelow<TestPage>()) params.List.emplace_back(page);
    auto& carousel = *object.Get<HorisontalScrollWithDots>();
    carousel.InitialInitialize();
    carousel.Initialize(params, 0);
    carousel.SelectElement(0, true);
    // Pages that are switched off are left out, so one letter means rest and two mean that a slide
    // is under way.
    const auto shown = [&] {
        std::string names;
        for (const TestPage* page : object.AllBelow<TestPage>()) names += page->GetObject().Name;
        return names;
    };
    const auto swipe = [&](float pixels) {
        // The swipe is given in pixels of the screen and turned into canvas units, so the limit
        // tested below holds whatever the scale of the canvas.
        const Vec2 way{pixels / Canvases::Get().PixelsPerUnit(), 0};
        object.Get<PointerTriggers>()
            ->On(PointerKind::EndDrag)
            .Raise({.Kind = PointerKind::EndDrag, .Position = way, .Dragged = {}});
    };
    EXPECT_EQ(shown(), "a");
    // Exactly 100 pixels are not enough and 101 are, so the limit itself still counts as no swipe.
    swipe(-100);
    Wait(0.1);
    EXPECT_EQ(shown(), "a");
    swipe(-101);
    Wait(0.5);
    carousel.OnNextButtonClick();  // the slide takes a second, in which it hears nothing
    EXPECT_EQ(shown(), "ab");
    Wait(0.6);
    EXPECT_EQ(shown(), "b");
    carousel.OnNextButtonClick();
    Wait(1.1);
    // The button has brought it to c, the last page, so another swipe forward has to come round to
    // a.
    swipe(-200);
    Wait(1.1);
    EXPECT_EQ(shown(), "a");
    // An empty list of pages changes nothing: the step back that follows still goes from a round
    // to c.
    carousel.Initialize({}, 0);  // refused
    carousel.OnPrevButtonClick();
    Wait(1.1);
    EXPECT_EQ(shown(), "c");
}

}  // namespace
