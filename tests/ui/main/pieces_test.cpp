/*
 * Shows single pieces of the interface on their own, mostly from their layout files, and checks
 * what they say after taps, drags and waits. Values that the game would supply are given by hand:
 * a day's fields, a remaining time, or a pager with five plain pages. Several checks fall in the
 * middle of a movement, so the waits and drag lengths belong to the expectations and cannot be
 * changed freely.
 */
#include "engine/app/sight.h"
#include "engine/ui/label.h"
#include "foundation/lookups/pictures.h"
#include "support/piece_test.h"
#include "ui/facilities/building/widgets/speed_up_button.h"
#include "ui/main/navigation/vip/vip_overview.h"
#include "ui/main/widgets/page_scrolling_ui.h"
#include "ui/main/widgets/road_selection_panel.h"
#include "ui/progression/bonuses/daily_reward_day_item.h"

namespace {

/// Each status from the day that the player has spent enough for it.
TEST_F(PieceTest, TheVipOverviewShowsHowFarThePlayerHasCome) {
    // Giving 500 and taking 250 makes 250 spent, halfway to the 500 of the second status: the
    // first is ticked and the second still covered.
    Play("do gifts quiet ; do give 5 500 ; do take 5 250 ; wait 0.1");
    Restart();  // the server gives the status at a start
    Show<VipOverview>("parts/hub/vip_overview");
    Play(
        "wait 0.1 ; expect progress/spent 250/500 ; wait shown vip1/check ; wait shown vip1/bonus ; wait gone "
        "vip1/fader");
    Play("wait shown vip2/fader ; wait gone vip2/bonus");
}

TEST_F(PieceTest, TheRoadPickerTurnsWithoutEnd) {
    auto& picker = Show<RoadSelectionPanel>("parts/main/road_selection");
    picker.Initialize();
    Play("wait 0.1 ; expect roadName Dirt road ; tap RoadSelection/up ; wait 0.5 ; expect roadName Paved road");
    EXPECT_EQ(picker.Selected(), RoadType::WithoutCross);
    Play("drag RoadSelection/well RoadSelection/roadName 0.4 ; wait 0.5");
    EXPECT_NE(picker.Selected(), RoadType::WithoutCross);
}

/// Yesterday, today and tomorrow.
TEST_F(PieceTest, ADaysGiftIsTickedOnceItIsTaken) {
    std::vector<DailyRewardDayItem*> days;
    for (int day = 0; day < 3; ++day) {
        days.push_back(&Show<DailyRewardDayItem>("parts/gifts/daily_reward_day"));
        // BackImage decides the tick at first: 0 has it, 1 and 2 do not. SetCheckEnable then adds
        // it to a day that is already shown.
        days.back()->SetFields({.BackImage = day,
                                .Day = std::to_string(day + 1),
                                .Reward = "x8",
                                .Icon = IconHelper::LoadIcon(3),
                                .PrizeId = 3});
    }
    const auto isTicked = [&](std::size_t day) { return days[day]->GetObject().Find("check")->IsActive(); };
    EXPECT_TRUE(isTicked(0) && !isTicked(1) && !isTicked(2));
    days[1]->SetCheckEnable();
    EXPECT_TRUE(isTicked(1));
}

TEST_F(PieceTest, TheTipOfACounterMakesRoomForThatOfTheNext) {
    // The second counter is pressed and not released, so the first tip has to go while the finger
    // is still down.
    Play("do gifts quiet ; tap MainDashboard/workers ; wait shown levelTip ; press MainDashboard/food ; wait 0.3");
    EXPECT_FALSE(Sight::Find("levelTip"));
}

/// The window in which the player has paid still fades out when the time is over.
TEST_F(PieceTest, WhatAPlayerHasPaidForDoesNotTurnFree) {
    int left = 3000;
    auto& button = Show<SpeedUpButton>("parts/building/speed_up_button");
    // The button gets the time through a callback that reads the local variable, so setting it to
    // 0 below reaches a button already on show. The label must keep the price it had.
    button.Initialize([&] { return left; }, [] {});
    const std::string price = button.GetObject().Find("label")->Get<Label>()->Text();
    left = 0;
    Wait(1.1);
    EXPECT_EQ(button.GetObject().Find("label")->Get<Label>()->Text(), price);
}

/// Five pages of 700 with 20 between them.
class TestPager : public PageScrollingUi {
protected:
    // Pages are numbered from 1, and all five are entered in ItemsPages before the scroll is set
    // up to start at the first.
    void OnStart() override {
        for (int page = 1; page <= 5; ++page) {
            Object& object = ContentGo().AddChild("page");
            object.Add<RectTransform>().SetSize({700, 420});
            ItemsPages[page] = {&object.AddChild("card")};
        }
        InitScrollAtPage(5, 1);
    }
};

/// A short swipe turns slowly. Only the pages beside the current one are on, and none turns in a tutorial.
TEST_F(PieceTest, APagerTurnsPageByPage) {
    ComponentTypes::Get().Register<TestPager>();
    auto& pager =
        *Make(
             R"({ "size": [1020, 540], "TestPager": { "scroll": "#pages", "arrowLeft": "#previous", "arrowRight": "#next" }, "children": [
        { "name": "pages", "size": [700, 420], "Image": {}, "ScrollView": { "content": "#row", "horizontal": true, "vertical": false }, "children": [
            { "name": "row", "anchor": "top left", "size": [0, 420], "HorizontalGroup": { "spacing": 20 }, "SizeFitter": { "width": true } } ] },
        { "name": "previous", "use": "kit/button_small", "anchor": "left" }, { "name": "next", "use": "kit/button_small", "anchor": "right" } ] })")
             .Get<TestPager>();
    // Pages are 700 wide with 20 between, so page n rests at -720 * (n - 1): page 2 at -720, page
    // 4 at -2160.
    const auto place = [&] { return std::lround(pager.ScrollRect().Content()->AnchoredPosition().x); };
    const auto active = [&] {
        std::string pages;
        for (const auto& [page, items] : pager.ItemsPages)
            if (items.front()->IsActiveSelf()) pages += std::to_string(page);
        return pages;
    };
    // This drag of 99 is too short to turn the page, so the row goes back to 0. The next one, of
    // 200, does turn it: after 0.35 seconds it is still moving, and 0.17 later it has arrived.
    Play("do gifts quiet ; wait 0.1 ; wait gone piece/previous ; drag 640 380 541 380 0.2 ; wait 0.35");
    EXPECT_EQ(pager.CurrentPage(), 1);
    EXPECT_EQ(place(), 0);
    EXPECT_EQ(active(), "12");
    Play("drag 740 380 540 380 0.2 ; wait 0.35");
    EXPECT_GT(place(), -720);
    Wait(0.17);
    EXPECT_EQ(place(), -720);
    Play("tap piece/next ; wait 0.4 ; tap piece/next ; wait 0.4");
    EXPECT_EQ(place(), -2160);
    EXPECT_EQ(active(), "345");
    // The last page has no next arrow. The tap on the previous one comes during the tutorial, so
    // the pager stays on page 5.
    Play("tap piece/next ; wait gone piece/next ; do tutorial on ; tap piece/previous ; do tutorial off");
    EXPECT_EQ(pager.CurrentPage(), 5);
}

}  // namespace
