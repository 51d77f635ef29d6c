/*
 * Plays rewarded videos in a running game and checks what a watched, skipped or failed one brings.
 * The fixture picks the video's outcome with a "do video" step, then shows one through Watch or
 * uses up the bank's offers through TakeAllCoinVideos. Pauses and restarts move the clock over
 * rests and into the next day. The later tests call the speed-up and bonus services directly and
 * read units, stock and notifications afterwards.
 */
#include <gtest/gtest.h>

#include "economy/account/user_manager.h"
#include "economy/stock/stock_manager.h"
#include "gamedata/economy/bank_data_model.h"
#include "monetisation/ads/advertising_service.h"
#include "monetisation/ads/unit_process_speed_up_service.h"
#include "monetisation/ads_manager.h"
#include "server/time/unix_time.h"
#include "services/notifications/push_notification_manager.h"
#include "support/game_test.h"
#include "units/unit_base.h"
#include "units/units_manager.h"

namespace {

class Videos : public GameTest {
protected:
    static constexpr int Coins = 3;
    Videos() { Play("do gifts quiet"); }

    /// Subscribes, plays the steps while the video runs, and tells what was heard.
    std::string Watch(const std::string& steps = "wait 0.2") {
        _heard.clear();
        RewardedAdService& ads = AdsManager::RewardedAd();
        // Handlers of earlier calls write to the same string, so one that outlived its video would
        // turn a later "reward" into "rewardreward".
        ads.OnComplete.Subscribe([this] { _heard += "reward"; });
        ads.OnSkipped.Subscribe([this] { _heard += "skip"; });
        if (!ads.Show(Coins)) _heard += "none";
        Play(steps);
        return _heard;
    }
    /// Takes the bank's coins whenever they have rested, until there are none.
    int TakeAllCoinVideos() {
        int count = 0;
        while (const auto* item = AdvertisingService::GetCurrencyWatchAddData(Coins, true)) {
            AdsManager::Limit().SetViewed(Coins);
            AdvertisingService::SetBankAdvertisingRewardCooldown(item->Id, Coins);
            // The rest lasts 1800 seconds: after 1790 nothing may be offered yet, and 10 more
            // bring the next offer unless the day's count is used up.
            Play("pause 1790 ; wait loaded");
            EXPECT_FALSE(AdvertisingService::GetCurrencyWatchAddData(Coins, true));
            Play("pause 10 ; wait loaded");
            // Stops if the offers never run out; the count is then 11, which fails the caller's
            // comparison.
            if (++count > 10) break;
        }
        return count;
    }

private:
    std::string _heard;
};

TEST_F(Videos, OnlyTheFirstOutcomeCountsAndOnlyForWhoAsked) {
    const std::pair<const char*, const char*> cases[] = {{"none", "none"},    {"watched", "reward"},
                                                         {"skipped", "skip"}, {"twice", "reward"},
                                                         {"failed", "skip"},  {"closed-first", "skip"}};
    for (const auto& [video, heard] : cases) {
        Play(std::string("do video ") + video);
        EXPECT_EQ(Watch(), heard) << video;
        EXPECT_FALSE(AdsManager::IsAdShowing()) << video;
    }
    Play("expect-get videos /placement shop_coins ; do new-save ; wait 0.5 ; wait loaded ; do video shown 2");
    // The same kind of video is a skip when its placard is closed after 4.5 seconds, and a reward
    // when it runs for 5.5.
    EXPECT_EQ(Watch("wait 4.5 ; tap AdvertPlacard/close ; wait 1"), "skip");
    EXPECT_EQ(Watch("wait 5.5"), "reward");
}

TEST_F(Videos, TheBanksCoinsRestAndEndUntilMidnight) {
    EXPECT_EQ(TakeAllCoinVideos(), 0) << "no video is ready";
    Play("do video watched");
    EXPECT_EQ(TakeAllCoinVideos(), 5);
    Restart(86400);
    Play("do video watched");
    UserManager::SetPaying(true);
    EXPECT_EQ(TakeAllCoinVideos(), 3);
}

TEST_F(Videos, ACraftIsHalvedCutByAQuarterOrFinished) {
    Play("do give 3 500 ; do craft 78 1");
    UnitBase& unit = *UnitsManager::GetSingle.ById(78);
    ASSERT_TRUE(Wait([&] { return unit.IsCrafting(); }, 30));
    // 2400 seconds are still halved, while 2401 lose only a quarter, which leaves 1801 in whole
    // seconds. The rows share one craft, so the one that finishes it comes last.
    for (const auto& [before, after] : {std::pair(1800, 900), {7200, 5400}, {2400, 1200}, {2401, 1801}, {600, 0}}) {
        unit.UnitData.SetCraftingTime(int(UnixTime::NowTime()) + before);
        UnitProcessSpeedUpService::SpeedUpProcessByAds(unit);
        EXPECT_EQ(UnitProcessSpeedUpService::GetProcessRemainTime(unit.UnitData), after) << before;
        EXPECT_EQ(unit.UnitData.IsAdWatchedForProcess(), after > 0) << "the mark ends with its process";
    }
}

TEST_F(Videos, AHastenedZoneIsAnnouncedAtItsNewEnd) {
    UnitBase& woods = *UnitsManager::GetSingle.BySid(426);
    Play(fmt::format("do have 3 1000 ; do upgrade {}", woods.UnitData.Id()));
    woods.UnitData.SetUpgradeTime(int(UnixTime::NowTime()) + 7200);
    UnitProcessSpeedUpService::SpeedUpProcessByAds(woods);
    const auto& announced = PushNotificationManager::Local().Notification().Unit().Upgrade().ActiveUpgrades();
    ASSERT_EQ(announced.size(), 1u);
    EXPECT_EQ(announced[0].UpgradeEndTime, woods.UnitData.UpgradeTime());
}

TEST_F(Videos, CountsAndRestsOutlastAKill) {
    Play("do video watched ; wait 0.1");
    // Sets only the rest and not the view count, so that the check after the kill shows that the
    // rest itself was kept. An offer must exist here, because its Id is read at once.
    AdvertisingService::SetBankAdvertisingRewardCooldown(AdvertisingService::GetCurrencyWatchAddData(Coins, true)->Id,
                                                         Coins);
    const int food = StockManager::Data().Count(4);
    // Five bonuses of 200 make the 1000 food expected below, and use up the day's limit for food.
    for (int i = 0; i < 5; ++i) AdsManager::BonusVideo().GetFoodBonus();
    Wait(0.02);
    Kill();
    ASSERT_TRUE(Start());
    EXPECT_EQ(StockManager::Data().Count(4), food + 1000) << "also beyond the stock's room";
    EXPECT_FALSE(AdsManager::Limit().Check(AdsType::Food));
    Play("do have 4 5 ; expect-get videos /food 0");
    EXPECT_FALSE(AdvertisingService::GetCurrencyWatchAddData(Coins, true));
    Restart(86400);
    EXPECT_TRUE(AdsManager::Limit().Check(AdsType::Food));
}

}  // namespace
