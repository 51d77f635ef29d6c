/*
 * Builds small object trees from JSON and drives quest and level-up components on them directly,
 * without a window around them. The components refer to their child objects as "#name", so the
 * tests read the outcome from those children's labels, images and bar. One test takes the covers
 * of a day's stages through setup, completion and reset. The other shows, moves and enlarges a
 * cloud panel.
 */
#include "ui/framework/fixture.h"
#include "ui/progression/levels/level_up_cloud_panel.h"
#include "ui/progression/quests/cards/quest_daily_stages.h"
#include "ui/progression/quests/updates/update_view_elements.h"

namespace {

/// Parts for cards that come later: nothing else plays them yet.
class QuestPartTest : public WindowTest {
protected:
    QuestPartTest() {
        // The JSON of the tests uses these types as keys, so they are registered before a test
        // body calls Make.
        ComponentTypes::Get().Register<QuestDailyStages, TransitionElement, BottomRewardElement, LevelUpCloudPanel>();
    }
};

TEST_F(QuestPartTest, ADaysStagesAreUncoveredOneAfterAnother) {
    Object& strip = Make(R"({ "size": [300, 50], "QuestDailyStages": { "title": "#title", "labels": ["#one", "#two"],
        "covers": ["#first", "#second"], "slider": "#slider" }, "children": [ { "name": "title", "Label": {} },
            { "name": "one", "Label": {} }, { "name": "two", "Label": {} }, { "name": "first", "Image": {} },
            { "name": "second", "Image": {} }, { "name": "slider", "ProgressBar": {} } ] })");
    auto& stages = *strip.Get<QuestDailyStages>();
    const auto cover = [&](const char* name) { return strip.Find(name)->Get<Image>()->Alpha(); };
    stages.InitializeByDefault({.StagesText = {"x2", "x3", "x4"}, .TitleText = "Today"});
    // One completed stage means that the first of the two covers starts at alpha 0 while the
    // second still hides its stage.
    stages.Initialize({.ProgressValue = 0.5f, .CompletedStages = 1});
    EXPECT_EQ(strip.Find("two")->Get<Label>()->Text(), "x3");
    EXPECT_EQ(cover("first"), 0);
    EXPECT_GT(cover("second"), 0);
    // Stages count from zero here: 1 is "#second", which has faded to alpha 0 after the wait.
    stages.Finished(1, true);
    Wait(0.4);
    EXPECT_EQ(cover("second"), 0);
    stages.DefaultReset();
    EXPECT_GT(cover("first"), 0);
    EXPECT_EQ(strip.Find("slider")->Get<ProgressBar>()->Value(), 0);
}

TEST_F(QuestPartTest, ACloudStandsOverABuildingAndItsButtonGrows) {
    Object& cloud = Make(R"({ "size": [9, 9], "LevelUpCloudPanel": { "title": "#title", "subtitle": "#line" },
        "TransitionElement": { "icon": "#icon", "secondaryImage": "#icon" }, "BottomRewardElement": { "labels": ["#title", "#line"] },
        "children": [ { "name": "title", "Label": {} }, { "name": "line", "Label": {} }, { "name": "icon", "Image": {} } ] })");
    auto& panel = *cloud.Get<LevelUpCloudPanel>();
    panel.Hide();
    panel.Show("Bakery", "from level 2");
    panel.UpdatePosition(40);
    EXPECT_TRUE(cloud.IsActiveSelf());
    EXPECT_EQ(cloud.Find("line")->Get<Label>()->Text(), "from level 2");
    EXPECT_EQ(cloud.WorldPosition().x, 40);
    // One text for two labels: the second label is emptied, so "from level 2" does not linger
    // there.
    cloud.Get<BottomRewardElement>()->Initialize({"x5"});
    EXPECT_EQ(cloud.Find("line")->Get<Label>()->Text(), "");

    cloud.Get<TransitionElement>()->SetState(true);
    Wait(0.5);
    EXPECT_EQ(cloud.Get<RectTransform>()->Size(), Vec2(140));
}

}  // namespace
