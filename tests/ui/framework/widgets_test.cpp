/*
 * Checks small widgets and the motions of TweenHelper on objects that are built from short JSON
 * texts. A test starts a change, lets time pass with Wait, and reads widths, places, scales or
 * colours. The looks fall in the middle of a motion and after its end, so they depend on the
 * durations passed in and on the waits before them, which add up.
 */
#include <glm/geometric.hpp>

#include "engine/motion/motion.h"
#include "fixture.h"
#include "ui/framework/dialog/simple_dialog_panel.h"
#include "ui/framework/effects/tween_helper.h"
#include "ui/framework/elements/layout_group_transducer.h"

namespace {

TEST_F(WidgetTest, AMaskShowsAPartOfABar) {
    Object& bar = Make(R"({ "size": [300, 20], "MaskedProgressBar": { "mask": "#mask", "fill": "#fill" }, "children": [
        { "name": "mask", "anchor": "left", "size": [0, 20], "children": [ { "name": "fill", "anchor": "left", "size": [300, 20] } ] } ] })");
    auto& progress = *bar.Get<MaskedProgressBar>();
    // Only the width of the mask changes, while the fill keeps its 300: half the progress uncovers
    // 150.
    const auto shown = [&] { return bar.Find("mask")->Get<RectTransform>()->Size().x; };
    progress.SetProgressState(0.5f);
    EXPECT_EQ(shown(), 150);
    progress.SetProgressStateSequence(progress.CurrentProgressState, 1, 0.5f);
    Wait(0.25);
    // Half of the 0.5 s has passed, so the width must have left 150 and not yet reached 300. The
    // wide range leaves the exact curve open.
    EXPECT_TRUE(shown() > 160 && shown() < 299) << shown();
    Wait(0.4);
    EXPECT_EQ(shown(), 300);
    EXPECT_EQ(progress.CurrentProgressState, 1);
}

TEST_F(WidgetTest, AClockLeavesWholeDaysOut) {
    Object& object = Make(
        R"({ "size": [9, 9], "Label": {}, "Image": {}, "ClockElement": { "formattedTimeText": "#widget", "clockImage": "#widget" } })");
    // 3725 s are 1 h, 2 min and 5 s. 90000 s are 25 hours: the whole day of 86400 s is dropped,
    // and the 3600 s that remain give 01:00:00.
    for (const auto& [seconds, text] : {std::pair{59, "00:00:59"}, {3725, "01:02:05"}, {90000, "01:00:00"}}) {
        object.Get<ClockElement>()->Initialize(seconds);
        EXPECT_EQ(object.Get<Label>()->Text(), text);
    }
}

TEST_F(WidgetTest, ABackgroundFadesFromTabToTab) {
    Object& object = Make(R"({ "size": [9, 9], "ChangableBackground": { "background0": "#a", "background1": "#b",
        "sprites": ["one", "two", "", "four"], "colors": ["#ff0000", "#00ff00", "#0000ff", "#00000000"] }, "children": [
            { "name": "a", "anchor": "stretch", "Image": { "color": "#ffffff00" } }, { "name": "b", "anchor": "stretch", "Image": { "color": "#ffffff00" } } ] })");
    auto& background = *object.Get<ChangableBackground>();
    const auto color = [&](const char* name) { return object.Find(name)->Get<Image>()->Color().ToText(); };
    // The four entries have the indexes 0 to 3, so 4 and -1 lie outside the list. Like the other
    // two they must leave the background invisible and do no harm.
    for (const int withoutPicture : {2, 3, 4, -1}) background.Initialize(withoutPicture);
    Wait(1);
    EXPECT_EQ(color("a"), "#ffffff00");
    background.Initialize(0);
    Wait(0.6);
    EXPECT_EQ(color("a"), "#ff0000ff");
    // The two layers take turns: b gets the new colour at full strength at once and lies behind,
    // while a fades away in front of it.
    background.ChangeOnIndex(1);
    EXPECT_EQ(color("b"), "#00ff00ff");
    EXPECT_EQ(object.Find("b")->SiblingIndex(), 0);  // uncovered by the one that fades
    background.ChangeOnIndex(0);                     // at once, while that one still fades
    EXPECT_EQ(color("a"), "#ff0000ff");
    Wait(1.1);
    // The layer that was left ends up fully transparent, ready for the next change.
    EXPECT_EQ(color("b"), "#ffffff00");
}

TEST_F(WidgetTest, ScrollListsReadAllLayoutsAlike) {
    // Puts the spacing in x and y, whether it is a grid, and the number of rows into one text.
    const auto read = [&](const std::string& group) {
        const LayoutGroupTransducer layout(*Make(R"({ "size": [9, 9], )" + group + " }").Get<LayoutGroup>());
        return fmt::format("{} {} {} {}", layout.Spacing().x, layout.Spacing().y, layout.IsGridLayoutGroup(),
                           layout.FixedRowCount());
    };
    // 12.7 is cut to 12 and not rounded to 13. A group that runs in one direction has no spacing
    // in the other, and the rows count as 1 unless a grid fixes them, so 5 columns still give 1.
    EXPECT_EQ(read(R"("HorizontalGroup": { "spacing": 12.7 })"), "12 0 false 1");
    EXPECT_EQ(read(R"("VerticalGroup": { "spacing": 5 })"), "0 5 false 1");
    EXPECT_EQ(read(R"("GridGroup": { "spacing": [3, 4], "rows": 2 })"), "3 4 true 2");
    EXPECT_EQ(read(R"("GridGroup": { "columns": 5 })"), "0 0 true 1");
}

TEST_F(WidgetTest, ASpeakerComesInPastHisPlaceAndGoesOutAgain) {
    Object& speaker = MakeImage();
    speaker.Get<RectTransform>()->SetAnchoredPosition({-1300, 0});
    speaker.SetScale({1, 0.73f});
    TweenHelper::ShowPersonage(speaker, false, false, 1);
    Wait(0.6);
    // After 0.6 s he is 10 beyond his place at 0, and in the half second that follows he settles
    // back. His flattened scale has been put right by then as well.
    EXPECT_NEAR(PlaceOf(speaker).x, 10, 0.5);
    EXPECT_EQ(speaker.Scale(), Vec2(1));
    Wait(0.5);
    EXPECT_EQ(PlaceOf(speaker), Vec2(0));
    // With the first flag set he goes out instead, back to the -1300 he came from.
    TweenHelper::ShowPersonage(speaker, true, false, 0.2f);
    Wait(0.3);
    EXPECT_EQ(PlaceOf(speaker), Vec2(-1300, 0));
}

/// The speech bubble pops up when the speaker is nearly there; both leave together.
TEST_F(WidgetTest, ADialogBeginsWithItsSpeaker) {
    // Has to happen before Make, which meets the name of this type in the JSON.
    ComponentTypes::Get().Register<SimpleDialogPanel>();
    Object& dialog = Make(
        R"({ "anchor": "stretch", "SimpleDialogPanel": { "group": "#all", "personageTransform": "#speaker", "contentPanel": "#cloud" },
        "children": [ { "name": "all", "anchor": "stretch", "CanvasGroup": {}, "children": [
            { "name": "speaker", "anchor": "center", "size": [9, 9], "offset": [-1300, 0] }, { "name": "cloud", "anchor": "center", "size": [9, 9] } ] } ] })");
    const auto speaker = [&] { return PlaceOf(*dialog.Find("speaker")).x; };
    const auto cloud = [&] { return dialog.Find("cloud")->Scale().x; };
    auto& panel = *dialog.Get<SimpleDialogPanel>();
    // The looks are at 0.25, 0.35, 0.55 and 1.55 s: the speaker is on his way without a bubble,
    // the bubble starts to grow, the speaker has arrived, the bubble has its full size.
    panel.Show();
    Wait(0.25);
    EXPECT_GT(speaker(), -1300);
    EXPECT_EQ(cloud(), 0);
    Wait(0.1);
    EXPECT_GT(cloud(), 0);
    Wait(0.2);
    EXPECT_EQ(speaker(), 0);
    Wait(1);
    EXPECT_EQ(cloud(), 1);

    bool isGone = false;
    // The callback comes when all is over: by then the speaker is back outside and the whole group
    // is transparent.
    panel.Hide([&] { isGone = true; });
    Wait(0.25);
    EXPECT_TRUE(isGone);
    EXPECT_EQ(speaker(), -1300);
    EXPECT_EQ(dialog.Find("all")->Get<CanvasGroup>()->Alpha(), 0);
}

TEST_F(WidgetTest, AFlightSwaysToBothSidesAndArrives) {
    Object& coin = MakeImage();
    coin.SetWorldPosition({0, 0});
    TweenHelper::FlyToTarget(coin, {100, 0}, 20, 1, Curve(Ease::Linear));
    float highest = 0, lowest = 0;
    // The extremes are gathered frame by frame, as one look after a Wait could miss them. The way
    // runs along x, so the sway of 20 shows in y alone; a frame need not hit its peak, hence the
    // 19.
    for (int i = 0; i < 65; ++i) {
        application.Frame();
        highest = std::max(highest, coin.WorldPosition().y);
        lowest = std::min(lowest, coin.WorldPosition().y);
    }
    EXPECT_GE(highest, 19);  // to the left of the way first
    EXPECT_LE(lowest, -19);
    EXPECT_NEAR(glm::distance(coin.WorldPosition(), Vec2(100, 0)), 0, 0.01);

    // A way of no length has no direction, and dividing by its length would give NaN, which would
    // fail the check below. The coin has to stay where it is.
    TweenHelper::FlyToTarget(coin, {100, 0}, 20, 0.5f, Curve());  // is there already
    Wait(0.25);
    EXPECT_NEAR(glm::distance(coin.WorldPosition(), Vec2(100, 0)), 0, 0.01);
}

TEST_F(WidgetTest, AFadeInOfManyImagesBeginsAtOnce) {
    Object& group = Make(
        R"({ "size": [9, 9], "Image": {}, "children": [ { "size": [9, 9], "Image": {} }, { "active": false, "size": [9, 9], "Image": {} } ] })");
    TweenHelper::DoAllChildFadeFromZero(group, 0.8f, 0.5f, 0.1f);
    // With true the inactive images are found too: the group's own comes first, then the active
    // child, then the inactive one.
    const auto images = group.AllBelow<Image>(true);
    // The fade sets 0.1 at once, before any frame has passed, and reaches 0.8 after 0.5 s. The
    // inactive child is left out and keeps its 1.
    EXPECT_FLOAT_EQ(images[1]->Alpha(), 0.1f);
    EXPECT_EQ(images[2]->Alpha(), 1);
    Wait(0.6);
    EXPECT_FLOAT_EQ(images[0]->Alpha(), 0.8f);
    EXPECT_FLOAT_EQ(images[1]->Alpha(), 0.8f);
}

}  // namespace
