/*
 * Puts finished pieces of the interface to work in a scripted game. Play takes steps separated by
 * semicolons, which change the stock, press and tap, wait, and check what is shown; the C++
 * between them fills panels and reads what they hold. A piece comes from a template through Show
 * or from JSON through Make. Order counts in the scripts: "do gifts quiet" comes before the stock
 * is changed, and AllowError before the step that reports the error.
 */
#include <SDL_video.h>

#include <chrono>
#include <nlohmann/json.hpp>
#include <thread>

#include "economy/stock/stock_manager.h"
#include "engine/input/input.h"
#include "engine/render/pictures/page_reader.h"
#include "support/piece_test.h"
#include "ui/framework/counters/indicators.h"
#include "ui/framework/fields/income_service.h"
#include "ui/framework/ornaments/outlines.h"
#include "ui/framework/rewards/ui_reward_fx_system.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/main_dashboard_panel.h"
#include "ui/progression/quests/quest_marker.h"
#include "ui/progression/road_map/road_map_window.h"

namespace {

/// A requirement that is not met shows the present stock, a met one what is asked for.
TEST_F(PieceTest, CostsAndRequirementsFollowTheStock) {
    // The pairs are a sid and an amount. 39 of 101 is one short of the 40 Planks asked for below,
    // and 3 of 103 one short of the 4 Flour, so a single gift can turn a field from unmet to met.
    Play("do gifts quiet ; do have 101 39 103 3");
    auto& costs = Show<CostFieldPanel>("parts/fields/costs");
    costs.Initialize(CostFieldPanel::Params{{{Planks, 40}}});
    // The first number changes its colour when it reaches the second: #FF7058 at 39 of 40, #78D056
    // at 40 of 40. Nothing fills the panel again after the gift, so the field has to follow the
    // stock by itself.
    Play(R"(expect costs/a "<color=#FF7058>39</color> / <color=white>40</color>" ; do give 101 1)");
    Play(R"(expect costs/a "<color=#78D056>40</color> / <color=white>40</color>")");

    // Workers get no slot, and an unknown sid only leaves its own empty.
    AllowError("a field cannot show 999999");
    costs.Initialize(CostFieldPanel::Params{{{StockManager::Workers, 2}, {999999, 1}, {Flour, 4}}});
    // Three costs went in, but Workers are skipped: 999999 has slot a, Flour has slot b with 3 of
    // 4, and c is left over and must be gone.
    Play(
        R"(expect costs/b "<color=#FF7058>3</color> / <color=white>4</color>" ; wait gone costs/c ; tap costs/a/find)");
    costs.GetObject().Destroy();

    auto& requirements = Show<RequirePanel>("parts/fields/requirements");
    requirements.InitialInitialize();
    requirements.Initialize({{{{Flour}, 5}}});
    // The 3 Flour and the gift of 4 make 7, which is shown as the 5 asked for. Taking 3 leaves 4,
    // which is less than 5 and therefore shown as it is.
    Play(
        "expect requirements/a 3 /5 ; do give 103 4 ; expect requirements/a 5 /5 ; do take 103 3 ; expect "
        "requirements/a 4 /5");
    // With 4 of 5 the requirement is unmet again, and its find button has to lead to the shop.
    Play("tap requirements/a/find ; wait shown ShopWindow");
}

/// On one line, with its time, as a list, or as bare icons.
TEST_F(PieceTest, IncomesAreShownAsTheyFit) {
    // Gives the text of the single line, or "none" where the service offers no such line and the
    // panel has to use another form.
    const auto lineOf = [](std::vector<BuildProfit> profit) {
        const auto line = IncomeService(std::move(profit)).GetParams(true).SimpleIncomeParams;
        return line ? line->Amount : "none";
    };
    // Two amounts of the same kind become a range, 5 and 9 making "5-9". Different kinds have no
    // line in common, so the last case gets none.
    EXPECT_EQ(lineOf({{Happiness, 5, 0}}), "5");
    EXPECT_EQ(lineOf({{Happiness, 5, 0}, {Happiness, 9, 0}}), "5-9");
    EXPECT_EQ(lineOf({{Happiness, 5, 0}, {Planks, 8, 0}}), "none");
    auto& income = Show<IncomePanel>("parts/fields/income");
    // Fills one and the same panel each time, so the form that was shown before has to make way
    // for the next.
    const auto show = [&](std::vector<BuildProfit> profit) {
        income.Initialize(IncomeService(std::move(profit)).GetParams(true));
    };
    // Three kinds without a time make a list, in which 12345 is shortened to 12.3K.
    show({{Planks, 4, 0}, {113, 5, 0}, {2, 12345, 0}});
    Play("expect income You get 4 5 12.3K");
    // The 300 is a time, which moves the amount to the timed form; the simple one must then be
    // gone.
    show({{Coins, 12, 300}});
    Play("expect income/timed/a/amount x12 ; wait gone income/simple");
    // Amounts of 0 are not written out: only the heading and the icons remain.
    show({{Planks, 0, 0}, {Flour, 0, 0}});
    Play("wait shown income/icons/b ; expect income You get");
}

/// Somebody else may count the level while the bar is on its way; and in the top level it comes to rest at its end.
TEST_F(PieceTest, ALevelsBarAlwaysComesToRest) {
    Play("do gifts quiet ; do have 2 0 ; do give 2 50 ; wait 6.2");
    auto& bar = Show<SliderInterfaceIndicator>("parts/fields/level_bar");
    bar.InitialInitialize(StockManager::Experience, StockManager::Levels().Experience());
    bar.Initialize();
    bar.RefreshIndicator(true);
    // The part is a fraction from 0 to 1. Rounding it to whole percents keeps tiny differences of
    // floating point out of the comparisons.
    const auto percent = [&] { return std::lround(bar.GetObject().GetBelow<ProgressBar>()->Part() * 100); };
    EXPECT_EQ(percent(), 22);
    Play("do have 2 40 ; wait 1.5");  // the very beginning of its level
    EXPECT_EQ(percent(), 0);
    // 39 still belongs to the level before, as 40 begins the next one, so the step to 50 takes the
    // bar across the end of a level. 0.05 s later the levels are counted anew from elsewhere, and
    // the bar must still stop at the 22 percent that 50 stands for.
    Play("do have 2 39 ; wait 0.5 ; do have 2 50 ; wait 0.05 ; do recalculate-levels ; wait 1.5");
    EXPECT_EQ(percent(), 22);
    // Together with the 50 that are there, this still fits into a signed 32-bit number.
    Play("do give 2 2000000000 ; wait 11");
    EXPECT_EQ(percent(), 100);
    // Looks again a second later, since a bar that was only passing its end would have moved on by
    // now.
    Wait(1);
    EXPECT_EQ(percent(), 100);
}

TEST_F(PieceTest, ALevelIsAlsoReachedWhileAReturnWaitsForTheServer) {
    // The 60 experience are enough for level 2. The server becomes slow just before the game
    // pauses, so the return has to wait for it; the level must be there once the delay is lifted.
    Play("do gifts quiet ; do fly 2 60 ; wait 3 ; server delay 12 ; pause 5 ; server delay 0 ; wait 15");
    Play("expect-get level /user 2");
}

/// A tip is there while a finger rests on an icon, and goes with the icon.
TEST_F(PieceTest, TipsExplainWhatLiesUnderAFinger) {
    // Builds the JSON of one icon. Doubled braces come out of the format as single ones, and the
    // last placeholder takes the fields of the TipHandler as they are.
    const auto icon = [](const char* name, int x, const char* tip) {
        return fmt::format(
            R"({{ "name": "{}", "size": [120, 120], "offset": [{}, 300], "Image": {{ "sprite": "box" }}, "TipHandler": {{ {} }} }})",
            name, x, tip);
    };
    Object& icons =
        Make(R"({ "anchor": "stretch", "children": [ { "use": "kit/shade" }, )" +
             icon("planks", -600, R"("sid": 101)") + "," + icon("cottage", -300, R"("sid": 57)") + "," +
             icon("avatar", 0, R"("sid": 3638)") + "," + icon("craft", 300, R"("sid": 4, "isReceipeTip": true)") + "," +
             icon("trade", 600, R"("sid": 22, "isReceipeTip": true)") + "," + icon("unknown", 800, R"("sid": 999999)") +
             "] }");
    // Both numbers turn up in the tip for the planks: the 15 of sid 101, and behind the slash the
    // 200 of sid 708.
    Play("do gifts quiet ; do have 708 200 101 15");
    // A tip takes its time: there is none after 0.1 s, but one after 0.1 + 0.15 = 0.25 s. Lifting
    // the finger hides it at once.
    Play(
        "press planks ; wait 0.1 ; expect-get tips /shown false ; wait 0.15 ; expect tip/count x15/200 ; lift ; "
        "expect-get tips /shown false");
    // The finger leaves after 0.1 s, before a tip is due, and none may turn up afterwards.
    Play("hold planks 0.1 ; wait 0.3 ; expect-get tips /shown false");
    Play("press cottage ; wait 0.3 ; expect tip/timed/a/amount x15 ; lift");
    Play("press avatar ; wait 0.3 ; wait shown tip/avatar ; expect tip For your profile ; lift");
    // With isReceipeTip the sid is taken for a recipe and another tip opens. Recipe 4 shows its
    // workers there; for recipe 22 below that part must be gone.
    Play(R"(press craft ; wait 0.3 ; expect recipeTip/workers "<color=#78D056>1</color>" ; lift)");
    Play("press trade ; wait 0.3 ; wait shown recipeTip/c ; wait gone recipeTip/workers ; lift");
    AllowError("Not found common game data for sid: 999999");
    Play("press unknown ; wait 0.3 ; expect-get tips /shown false ; lift");
    // The icon is destroyed while the finger still rests on it, so no lift can hide the tip. The
    // lift comes only after the check and finds no icon any more.
    Play("press planks ; wait 0.3 ; expect-get tips /shown true");
    icons.Destroy();
    Play("wait 0.1 ; expect-get tips /shown false ; lift");
}

/// An icon from a window reaches the dashboard in 2.13 s.
TEST_F(PieceTest, RewardsFlyOutOfWindows) {
    Play("do gifts quiet ; wait 1");
    const auto flying = [this] { return int(Get("rewards").at("overWindows")); };
    // The waits add up: each one begins where the one before has ended.
    const auto expect = [&](double wait, int icons) {
        Wait(wait);
        EXPECT_EQ(flying(), icons) << "after " << wait;
    };
    int ended = 0;
    const auto end = [&] { ++ended; };
    UiRewardV2FxSystem::Play({{.sid = Coins}, {.sid = Planks}}, end);
    // The looks are at 2.05, 2.20 and 2.50 s. The first icon lands at 2.13 s, between the first
    // two, and the second one before the last, so they do not land together; the end is told only
    // after both.
    expect(2.05, 2);
    expect(0.15, 1);
    EXPECT_EQ(ended, 0);
    expect(0.3, 0);  // the last landing ends the list
    EXPECT_EQ(ended, 1);

    // A new list lands the old one, whose icons are then handed out once each.
    UiRewardV2FxSystem::Play({{.sid = Coins}, {.sid = 5}});
    // Half a second is well short of the flight, so both old icons are still in the air when the
    // next list comes.
    Wait(0.5);
    UiRewardV2FxSystem::Play({{.sid = Coins}, {.sid = 5}, {.sid = 2}, {.sid = Planks}, {.sid = 102}});
    // Five and not seven: the two old icons no longer count, though at 1.6 s they would still have
    // been flying.
    expect(1.1, 5);
    expect(2.5, 0);

    // To a screen's own counters, the first landing ends them all.
    auto& own =
        *Make(
             R"({ "use": "scene/rewards/flights", "UiRewardFxSystem": { "rewardFxPrefab": "scene/rewards/flying_icon", "screenDarkener": "#darkener",
        "stockPos": "#spot", "coinsPos": "#spot", "bucksPos": "#spot", "foodPos": "#spot", "expiriencePos": "#spot" }, "children": [ { "name": "spot", "offset": [400, 300] } ] })")
             .Get<UiRewardFxSystem>();
    own.Play({{.sid = Coins}, {.sid = 5}, {.sid = Planks}}, end);
    // At 2.20 s all three are gone, where the flight over windows above still had one left. The
    // end is told once for the list and not once for each icon: the count goes from 1 to 2.
    expect(2.05, 3);
    expect(0.15, 0);
    EXPECT_EQ(ended, 2);

    AllowError("987654");  // what has no picture counts as landed
    UiRewardV2FxSystem::Play({{.sid = 987654}, {.sid = Planks}});
    // Two were asked for, but only the Planks have a picture that can fly.
    expect(0.3, 1);
}

/// What is done, under way or owned is not marked, nor does the shop mark what is to be taken from the stock.
TEST_F(PieceTest, WhatAQuestStillLacksIsMarked) {
    using enum EventType;
    // Asks about a single kind of event. The recipe goes in as Fid and the level as Count; what is
    // left at 0 plays no part in the question.
    const auto isMarked = [](EventType type, int sid, int recipe = 0, int level = 0) {
        return QuestMarkerService::CheckOnEvent({.Sid = sid, .Fid = recipe, .EventTypes = {type}, .Count = level});
    };
    constexpr int Cottage = 57, Bench = 605, Woodcutter = 81;
    Play("do add-quest 901 ReadyUpgrade Target=57 Level=3 ReadyUpgrade Target=57 Level=4 need=0");
    // The level passed is the one an upgrade starts from. From 2 it leads to level 3, which the
    // quest still lacks; from 3 it leads to level 4, whose need=0 says that nothing is left to do.
    EXPECT_TRUE(isMarked(StartUpgrade, Cottage, 0, 2) && !isMarked(StartUpgrade, Cottage, 0, 3));

    // The quest asks for an upgrade only, but without a Cottage there is nothing to upgrade, so
    // the shop marks it too.
    EXPECT_TRUE(isMarked(BuyFromShop, Cottage));
    Play("do give 57 1");
    EXPECT_FALSE(isMarked(BuyFromShop, Cottage)) << "one lies in the stock";

    // The old quests go first, as their wish for a Cottage would mix with the new one. Of the two
    // recipes, 22 has need=0 and counts as done.
    Play(
        "do no-quests ; do add-quest 903 ReadyCraft Crafting=1 ReadyCraft Crafting=22 need=0 RemoveFromStock "
        "Target=57");
    EXPECT_TRUE(isMarked(ReadyCraft, 0, 1) && !isMarked(ReadyCraft, 0, 22));
    // Starting the recipe is enough to take its mark away, although the quest asks for it to be
    // ready.
    Play("do craft 78 1");
    EXPECT_FALSE(isMarked(ReadyCraft, 0, 1)) << "it is under way";
    // The Cottage given above still lies in the stock. Taking it out serves the quest, so the mark
    // belongs there, and the shop has no unit to offer.
    EXPECT_TRUE(isMarked(RemoveFromStock, Cottage) && !isMarked(BuyFromShop, Cottage));
    EXPECT_TRUE(QuestMarkerService::GetUnitsInShop().empty());
    // Quest 903 stays, so the list is made from both quests together; its Cottage is still kept
    // out by the one in the stock, which leaves the Bench alone.
    Play("do add-quest 904 BuyFromShop Target=605 StartUpgrade Target=81 Level=2");
    EXPECT_TRUE(isMarked(BuyFromShop, Bench) && !isMarked(BuyFromShop, Woodcutter));
    EXPECT_EQ(QuestMarkerService::GetUnitsInShop(), std::vector{Bench});
}

/// All ornaments at work: their shaders compile, which a drawn frame tries, and they can go while they move.
TEST_F(PieceTest, OrnamentsRun) {
    // The grid gives each child a cell of 240 by 240, so none of them needs a place of its own.
    Object& ornaments = Make(R"({ "anchor": "stretch", "GridGroup": { "cell": [240, 240] }, "children": [
        { "Image": { "sprite": "rounded_mask" }, "GradientImage": { "rotation": 20, "gradient": { "keys": [{ "at": 0, "color": "#ff7a59" }, { "at": 1, "color": "#ffd84d" }] } } },
        { "Image": { "sprite": "rounded_mask" }, "GradientImage": { "radial": true, "gradient": { "keys": [{ "at": 0, "color": "#d6f6ff" }, { "at": 1, "color": "#3d9be9" }] } } },
        { "Image": { "sprite": "rounded_mask" }, "VFX_UiMaskGradientScript": { "parameters": { "style": "Incline", "colorW": "#ffb3e6" } } },
        { "Label": { "text": "Golden" }, "VFX_UiMaskGradientScript": { "parameters": { "blendingMode": "Multiply", "colorW": "#ff9d00" } } },
        { "Image": { "sprite": "rounded_mask" }, "VFX_UiMaterial": { "material": "Shimmer", "texture": "rays", "intensity": 0.6 } },
        { "Image": { "sprite": "rounded_mask", "material": "InterfaceFlow" }, "FlowOwn": { "speed": 0.2 } },
        { "Image": { "sprite": "rounded_mask", "material": "TextureScroll" }, "TextureScroller": { "speed": 0.4, "texture": "QX_Wish_Balloon" } },
        { "LineRenderer": { "width": 9, "sortingLayer": "Interface" }, "DrawCircle": { "horizRadius": 126, "vertRadius": 96 } },
        { "FX_RadialShineAnimation": {}, "children": [ { "size": [99, 99], "Image": { "sprite": "rays" } }, { "ParticleSystem": { "effect": "shine", "playsWhenShown": false } } ] },
        { "name": "verse", "Label": { "text": "one\ntwo\nthree" }, "TextReveal": { "progress": 2 } },
        { "OutlineUI": { "image": "#glow", "size": 8 }, "children": [ { "name": "glow", "size": [0, 0] }, { "size": [99, 99], "Image": { "sprite": "ship" } } ] },
        { "name": "gift", "Image": { "sprite": "gift" }, "OutlineUIV2": { "blurSize": 0.6, "sizeOffset": 30 } },
        { "Image": { "sprite": "portrait_farmer", "material": "QuestIcon" }, "QuestIconAnimation": { "x": 0.8 } },
        { "Image": { "sprite": "cloud_1", "material": "CloudPuff" }, "CloudPuffProperties": { "progress": 0.5 } } ] })");
    // Has to come before the script below, which asks for a drawn frame; from then on there is a
    // context.
    EXPECT_EQ(SDL_GL_GetCurrentContext(), nullptr) << "OpenGL has started before a picture is wanted";
    // No child above bears this name: OutlineUIV2 makes the object for the gift. It therefore has
    // to go together with the ornaments as well, which the last script checks.
    Play("wait 0.3 ; wait shown gift_Outline ; expect-get frame /drawCalls >= 10");
    ornaments.Destroy();
    Play("wait 0.2 ; wait gone gift_Outline");
}

/// Its glow shows the picture that it surrounds, which has to be read first.
TEST_F(PieceTest, TheRoadMapOpensWithoutHoldingUpAFrame) {
    // The sleep takes real time and lets other threads run between two frames.
    const auto drawFrame = [this] {
        Wait(0.01);
        Renderer::Get().Frame();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    };
    Renderer::Get().SetDetail(0.1f);
    drawFrame();
    // Lives from before the window opens until the end, so that it can be asked about all the
    // frames between.
    const PageReader reader;
    Play("do open RoadMapWindow");
    Ref<const RawImage> glow;
    // Looks for outlines whose image already has a texture, and keeps the last one found. It never
    // clears glow, so once found it stays found.
    const auto findGlow = [&glow] {
        for (const OutlineUI* outline : WindowManager::Get<RoadMapWindow>()->GetObject().AllBelow<OutlineUI>())
            if (const RawImage* image = outline->OutlineImageGO->Get<RawImage>(); image && image->GetTexture())
                glow = image;
        return bool(glow);
    };
    // A texture right after the opening would mean that the picture was read on the spot.
    EXPECT_FALSE(findGlow());
    // Ends with the first frame that has the glow. The limit of 1000 makes a picture that never
    // arrives fail the check below instead of holding up the tests.
    for (int frame = 0; frame < 1000 && !findGlow(); ++frame) drawFrame();
    EXPECT_TRUE(glow);
    EXPECT_EQ(reader.SecondsWaited(), 0);
}

TEST_F(PieceTest, BlanksAreNoName) {
    // The field is emptied first, so that the four blanks stand alone in it.
    Play("do open NameEnterWindow ; wait 1 ; tap NameEnterWindow/nameInput ; wait 1.1 ; erase 16");
    Input::Get().Type("    ");
    // With nothing but blanks the button for going on must be gone, as it would otherwise accept
    // them.
    Play("wait 0.1 ; wait gone NameEnterWindow/play ; do close NameEnterWindow ; wait 1");
    Play("tap settingsButton ; wait 0.6 ; tap profileTab ; tap profilePage/edit ; erase 14");
    Input::Get().Type("    ");
    // Here the blanks are confirmed with enter, so the settings are asked whether a proper name is
    // still there.
    Play("enter ; wait 0.1 ; expect-get settings /name Player 1000000");
}

}  // namespace
