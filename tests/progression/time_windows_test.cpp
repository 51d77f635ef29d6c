/*
 * Checks how time-limited features begin and end: windows of time that depend on the clock, the
 * player's level, the world or a stock event, then annex chances and daily rewards. The window
 * tests fill a list of designs and one of save records, hand both to a service and compare the
 * states it reports as one line of text. The remaining tests question the game's own services.
 */
#include "activities/annexes/annex_service.h"
#include "economy/account/user_manager.h"
#include "engine/core/clock.h"
#include "progression/daily_reward_manager.h"
#include "server/time/unix_time.h"
#include "support/game_test.h"

namespace {

using PlainWindow = IntervalStateOf<IntervalDrivenData, IntervalDrivenSaveData>;

class TimeWindows : public GameTest {
protected:
    ~TimeWindows() override { family.CleanUp(); }

    /// `start` counts from now; 0 means none.
    IntervalDrivenData& Design(int start, int duration, EventType event = EventType::None) {
        // The returned reference points into a growing vector, so it is good only until the next
        // design. Ids count from 1 in the order of the calls.
        IntervalDrivenData& item = items.emplace_back();
        item.Id = int(items.size());
        item.Duration = duration;
        item.StartParams.StartTime = start == 0 ? 0 : int(UnixTime::NowTime()) + start;
        item.StartParams.EventParams.EventType = event;
        return item;
    }
    void Load() {
        // Cleaning up first lets a test load a second time with the same lists, as after a new
        // start.
        family.CleanUp();
        family.SetDependency(items, records, [this] { ++changes; });
        family.Initialize();
    }
    std::string States() const {
        std::string text;
        for (const PlainWindow& window : family.States())
            text += std::string(text.empty() ? "" : " ") + std::string(NameOf(window.State()));
        return text;
    }

    std::vector<IntervalDrivenData> items;
    std::vector<IntervalDrivenSaveData> records;
    IntervalService<PlainWindow> family;
    int changes = 0;
};

TEST_F(TimeWindows, TimeWorldAndLevelDecide) {
    // Eight designs leave seven states, because the fourth ended a second ago and no event can
    // start it again; its saved record has to go as well. The third began ten seconds ago for ten
    // seconds, so it is already over but still listed.
    Design(0, 0);                            // endless
    Design(3, 4);                            // soon
    Design(-10, 10);                         // ends in this very second
    Design(-11, 10);                         // dropped
    Design(-11, 10, EventType::AddToStock);  // may start again
    Design(0, 10);                           // nothing starts it
    Design(-1, 0).StartParams.Worlds = {WorldName::ReraDed};
    Design(-1, 0).StartParams.WorldException = {int(WorldName::Brannock)};
    records.emplace_back().SetId(4);
    Load();
    EXPECT_EQ(States(), "Done Future Done Event Done Done Done") << "a new player is spared what no event starts";
    EXPECT_EQ(std::ranges::count(records, 4, &IntervalDrivenSaveData::Id), 0);

    Play("do gifts quiet ; do give 2 800 ; do recalculate-levels");
    ASSERT_EQ(UserManager::UserLevel(), 6);
    EXPECT_EQ(States(), "Current Future Done Event Done Done Done") << "without a new start of the game";
    Load();
    EXPECT_EQ(States(), "Current Future Done Event Done Done Done");
    EXPECT_EQ(family.GetById(1)->SaveData.StartTime(), UnixTime::NowTime());
    // The second window runs from 3 to 7 seconds after its design: 3.1 seconds lead into it, and a
    // pause of 4 more leads past its end.
    Wait(3.1);
    EXPECT_EQ(family.GetById(2)->State(), IntervalState::Current);
    Play("pause 4");
    EXPECT_EQ(family.GetById(2)->State(), IntervalState::Done);
}

TEST_F(TimeWindows, TheRemovalThatCrossesTheLimitStartsOne) {
    EventParams& goal = Design(0, 100, EventType::RemoveFromStock).StartParams.EventParams;
    goal.Function = CountingFunction::less;
    goal.Required = 15;
    goal.Targets = {4};
    Play("do have 4 20");
    Load();
    // Taking 5 from 20 leaves 15, which is not less than 15, so the window still waits. One more
    // leaves 14 and starts it.
    Play("do take 4 5");
    EXPECT_EQ(States(), "Event");
    changes = 0;
    Play("do take 4 1");
    EXPECT_EQ(States(), "Current");
    EXPECT_GT(changes, 0);
}

TEST_F(TimeWindows, AnAnnexSucceedsInTheEndUnlessItHasNoChance) {
    AnnexDataItem item;
    AnnexSaveData save;
    AnnexStateData annex(item, save);
    for (const auto& [probability, sureAttempt] : {std::pair(30, 4), {25, 5}, {7, 18}}) {
        item.Probability = probability;
        int failedBefore = 0;
        for (int round = 0; round < 50; ++round) {
            // For a sure attempt of 4 the counter is set to 2: the first query may fail, the
            // second must succeed. That some first queries fail shows the success is not there
            // from the start.
            save.SetAttemptNumber(sureAttempt - 2);
            failedBefore += !AnnexService::IsCanGetAnnex(annex);
            EXPECT_TRUE(AnnexService::IsCanGetAnnex(annex));
        }
        EXPECT_GT(failedBefore, 0);
    }
    item.Probability = 0;
    for (int round = 0; round < 500; ++round) ASSERT_FALSE(AnnexService::IsCanGetAnnex(annex));
}

TEST_F(TimeWindows, EachDayMovesTheDailyRewardOnOnce) {
    EXPECT_EQ(DailyRewardManager::DayCounter(), 1);
    Restart(24 * 3600);
    EXPECT_EQ(DailyRewardManager::DayCounter(), 2);
    Restart(60);
    EXPECT_EQ(DailyRewardManager::DayCounter(), 2);
}

TEST_F(TimeWindows, AClockSetBackLeavesTheTimeBonusOnItsFirstDay) {
    // With the clock five days back, the day count must stop at 0 and not turn negative.
    Clock::Get().SetWall(Clock::Get().UnixTime() - 5 * UnixTime::TwentyFourHoursInSeconds, 0);
    EXPECT_EQ(DailyRewardManager::DaySinceFirstSession(), 0);
    EXPECT_TRUE(DailyRewardManager::IsTimeBonusActive());
    EXPECT_FALSE(DailyRewardManager::TakeTimeBonus());
}

}  // namespace
