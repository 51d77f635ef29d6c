/*
 * Plays the pages of the hub window by scripted steps, after a test of the card dealing by itself.
 * The cinema tests overwrite the loaded prize pools so that the win is known beforehand, then
 * compare the stock of planks before and after a film, a pick or a restart. Later tests spoil the
 * design data page by page and expect a window that still opens and closes, or open it many times
 * and look for objects and countdowns left behind.
 */
#include <gtest/gtest.h>

#include "economy/stock/stock_manager.h"
#include "engine/core/random.h"
#include "engine/ui/label.h"
#include "foundation/lookups/design_data.h"
#include "gamedata/offers/reward_models.h"
#include "monetisation/ads_manager.h"
#include "monetisation/offer_manager.h"
#include "server/reachability/internet_reachability_manager.h"
#include "support/game_test.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/navigation/cinema/watch_ads_deal.h"
#include "ui/main/navigation/navigation_window.h"

namespace {

constexpr int Planks = 101;

TEST(WatchAdsDeal, WinsByThePoolsPlaceAndDealsByRarityWithoutTheLastCandidate) {
    // Cards come out as Usual, Medium, Rare, whatever the order of the pools, but the win goes by
    // place: only the third pool has a chance above zero, so the third card wins, though its prize
    // 7 is from the first pool. The last of several candidates is not dealt, so 8 never comes, nor
    // does 1, for which the callback returns true. Amounts of 6 to 8 turn into 10 and 10 into 15,
    // and the 4 comes in amounts below its upper bound of 5.
    const std::vector<PoolWatchAds> pools = {{{7, 8}, {3, 1}, {3, 1}, 0, 2, Rarity::Rare},
                                             {{1, 2, 3, 0}, {1, 6, 10, 0}, {1, 8, 10, 0}, 0, 4, Rarity::Usual},
                                             {{4}, {1}, {5}, 9, 1, Rarity::Medium}};
    RandomSource random;
    for (int i = 0; i < 100; ++i) {
        const auto cards = WatchAdsDeal::Assignment(
            pools, 3, [](int sid) { return sid == 1; }, random);
        ASSERT_EQ(cards.size(), 3u);
        EXPECT_TRUE((cards[0].Sid == 2 && cards[0].Count == 10) || (cards[0].Sid == 3 && cards[0].Count == 15));
        EXPECT_TRUE(cards[1].Sid == 4 && cards[1].Count >= 1 && cards[1].Count <= 4);
        EXPECT_TRUE(cards[2].Sid == 7 && cards[2].Count == 3);
        EXPECT_TRUE(!cards[0].IsRewarded && !cards[1].IsRewarded && cards[2].IsRewarded);
    }
}

class HubTest : public GameTest {
protected:
    HubTest() { Play("do gifts quiet"); }

    // The const is cast away to change the loaded data itself, so that the game deals from the
    // changed pools.
    static std::vector<PoolWatchAds>& Pools() {
        return const_cast<WatchAdsData*>(PointerHelper::LoadData<WatchAdsModel>({}))->Pooles;
    }
    /// Every deal wins three planks, on its first card.
    static void RigCinema() {
        // The 0 at the end takes the place of the last candidate, which is not dealt, and leaves
        // planks as the only prize.
        Pools()[0] = {{Planks, 0}, {3, 0}, {3, 0}, 1, 2, Rarity::Usual};
        Pools()[1] = {{3}, {1}, {1}, 0, 1, Rarity::Medium};
        Pools()[2] = {{4}, {2}, {2}, 0, 1, Rarity::Rare};
    }
    static int PlankCount() { return StockManager::Data().Count(Planks); }
    static std::size_t ObjectsOfHub() {
        return WindowManager::Get<NavigationWindow>()->GetObject().AllBelow<RectTransform>(true).size();
    }
    void CloseHub() { Play("wait 0.6 ; tap NavigationWindow/close ; wait gone NavigationWindow"); }
};

TEST_F(HubTest, AVideoPaysAtOnceAndThePrizeShowsOnWhicheverCardIsPicked) {
    RigCinema();
    Play("do video twice 3 ; do hub WatchAds ; wait 1");
    // One row for each pick: x3, the win, moves to the picked card, and the other two keep their
    // order on the rest.
    const char* reveals[][3] = {{"x3", "x1", "x2"}, {"x1", "x3", "x2"}, {"x1", "x2", "x3"}};
    for (int picked = 0; picked < 3; ++picked) {
        const int before = PlankCount();
        Play("tap watch ; wait shown take");
        // The planks are in stock before a card is picked. The same sum is expected after the
        // take, so picking must not pay again.
        EXPECT_EQ(PlankCount(), before + 3);
        Play(fmt::format("tap card{} ; tap take ; wait 1.2 ; wait shown card{}/face", picked + 1, picked + 1));
        Play("wait 1");
        for (int card = 0; card < 3; ++card)
            Play(fmt::format("expect card{}/count {}", card + 1, reveals[picked][card]));
        Play(picked < 2 ? "wait shown watch ; wait 0.8" : "wait shown noFilmText ; wait gone watch");
        EXPECT_EQ(PlankCount(), before + 3);
    }
    CloseHub();
}

TEST_F(HubTest, OnlyWatchedVideosCountAndAKillBeforeThePickKeepsThem) {
    RigCinema();
    const int before = PlankCount();
    // With these nine, the film watched to its end below is the tenth, after which limitText
    // shows. The skipped one must not count, or there would be no watch button left for it.
    for (int i = 0; i < 9; ++i) AdsManager::Limit().SetViewed(AdsType::Ads);
    Play("do hub WatchAds ; wait shown noFilmText ; do video skipped ; wait 0.8 ; tap watch ; wait 0.5");
    EXPECT_EQ(PlankCount(), before);
    Play("do video shown ; wait 0.8 ; tap watch ; wait shown AdvertPlacard ; wait 6");
    Play("wait shown take");
    Kill();
    ASSERT_TRUE(Start());
    EXPECT_EQ(PlankCount(), before + 3);
    Play("do video shown ; do hub WatchAds ; wait shown limitText ; wait gone watch");
}

TEST_F(HubTest, NoVideoIsOfferedOffline) {
    AllowError("");
    Play("do video watched ; do hub WatchAds ; wait 1 ; network none");
    InternetReachabilityManager::CheckServerConnection([] {}, [] {}, false);
    ASSERT_TRUE(Wait([] { return InternetReachabilityManager::Status() == NetStatus::Offline; }));
    // A video is still ready here, so it is the lost connection alone that takes the button away.
    Play("wait shown noFilmText ; wait gone watch ; expect-get videos /ready true");
}

TEST_F(HubTest, BadDesignDataOffersNothingAndLeavesTheWindowClosable) {
    AllowError("no unlocked prize of rarity 1");
    Pools()[1] = {{0}, {0}, {0}, 20, 1, Rarity::Medium};
    Play("do video watched ; do hub WatchAds ; wait shown cinema ; wait gone watch");
    CloseHub();

    AllowError("let no card win");
    // This puts all three pools right again after the case above. Only the first then has a
    // chance, so setting that to 0 leaves no card that can win.
    RigCinema();
    Pools()[0].Probability = 0;
    Play("do hub WatchAds ; wait shown cinema ; wait gone watch");
    CloseHub();

    AllowError("no daily reward for day 1");
    const_cast<DailyRewardData&>(PointerHelper::LoadModel<DailyRewardDataModel>()->GetCollections())
        .listData[0]
        .VipExtraList.clear();
    Play("do hub DailyReward ; wait shown daily ; wait gone daily/collect");
    CloseHub();

    AllowError("offer Id:10 has more materials");
    // Resizing keeps the materials that are there and fills up to seven with {3, 7}: the first
    // amount is still 60, and the fifth shows the 7 of the filling.
    const_cast<OffersDataItem*>(OfferManager::GetOfferDataById(10))->OfferMaterialPackData.Materials.resize(7, {3, 7});
    Play("do offer 10 ; do hub BannerPanel ; wait shown pack10 ; expect pack10/amount1 60 ; expect pack10/amount5 7");
    CloseHub();

    AllowError("no piggy bank");
    OfferManager::PiggyBank().CleanUp();
    Play("do hub PiggyBank ; wait shown pig ; wait gone pig/buy");
    CloseHub();
}

TEST_F(HubTest, ManyOpeningsLeaveNoMoreObjectsThanOne) {
    frameSeconds = 0.25;
    Play("do offer 10 ; do banner 3 600 ; do offer 40 ; do offer 41");
    const auto visit = [this](int offer) {
        Play(fmt::format("do hub BannerPanel {}", offer));
        Wait(0.5);
        WindowManager::Get<NavigationWindow>()->CleanUp();
        ASSERT_TRUE(Wait([] { return !WindowManager::IsWindowOpen<NavigationWindow>(); }));
    };
    // Each offer is visited once before counting, so that what is made at a first opening belongs
    // to the baseline. The 50 visits after that must add nothing.
    visit(10), visit(40);
    const std::size_t objects = ObjectsOfHub();
    for (int i = 0; i < 25; ++i) visit(10), visit(40);
    EXPECT_EQ(ObjectsOfHub(), objects);

    // A countdown that had stayed with the clock would go on writing.
    const auto texts = [] {
        std::string all;
        for (Label* label : WindowManager::Get<NavigationWindow>()->GetObject().AllBelow<Label>(true))
            all += label->Text();
        return all;
    };
    const std::string closed = texts();
    Wait(3);
    EXPECT_EQ(texts(), closed);
}

}  // namespace
