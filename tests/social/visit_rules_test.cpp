/*
 * Plays the guest help given to friends and checks its rations and rewards: `Help` makes a friend
 * the active one, spends until the service refuses and then lets go of them. The service and the
 * stock keep their state through a test, so each expectation builds on the calls before it.
 */
#include <nlohmann/json.hpp>

#include "economy/stock/stock_manager.h"
#include "social/social_data_manager.h"
#include "support/game_test.h"

namespace {

class VisitRulesTest : public GameTest {
protected:
    /// Uses all the help that this friend grants, and answers how much that was.
    int Help(int friendNumber) {
        visit.SetPlayerId(std::to_string(100 + friendNumber));
        int count = 0;
        while (visit.TrySpent(count)) ++count;
        visit.ResetActiveFriend();
        return count;
    }
    VisitFriendService& visit = *SocialDataManager::VisitFriend();
};

TEST_F(VisitRulesTest, HelpIsRationedByFriendAndDay) {
    for (int i = 0; i < 11; ++i) EXPECT_EQ(Help(i), 5);
    EXPECT_EQ(Help(0), 0);
    visit.SetPlayerId("111");
    visit.TrySpent(1);
    visit.TrySpent(2);
    // Eleven friends took 55 and friend 111 two, which leaves 3 of the day's 60. When these are
    // gone, friend 111 still gets the other 3 of their 5, and so the day's counter ends at -3.
    EXPECT_EQ(Help(12), 3) << "what is left of the day";
    EXPECT_EQ(Help(11), 3) << "what was assigned to them stays";
    EXPECT_EQ(SocialDataManager::Save().GuestActionPerDay, -3);
    EXPECT_TRUE(visit.IsMaxGuestActionsPerDayReached());
    EXPECT_EQ(Help(13), 0);
    visit.OnNewDay();
    EXPECT_EQ(Help(13), 5);
}

TEST_F(VisitRulesTest, TheWeekEndsAtItsEighthDayOrAfterItsLastReward) {
    Help(0);
    for (int day = 2; day <= 7; ++day) visit.OnNewDay();  // the installation's first load was the first
    EXPECT_EQ(visit.SpentGuestActionPerWeek(), 5);
    visit.OnNewDay();
    EXPECT_EQ(visit.SpentGuestActionPerWeek(), 0);

    StockManager::Transaction().Add({.Materials = {{4, 1000}}});  // no more finds room
    // Read after the stock was filled, so the rewards must add to a full one.
    const int bucks = StockManager::Data().Count(5), food = StockManager::Data().Count(4);
    for (int i = 0; i < 6; ++i) Help(i);
    for (int reward = 0; reward < 4; ++reward) EXPECT_EQ(visit.UpdateFriendGuestActionCounter(), reward < 3);
    EXPECT_EQ(StockManager::Data().Count(5), bucks + 5);
    EXPECT_EQ(StockManager::Data().Count(4), food + 15);
    visit.OnNewDay();
    EXPECT_EQ(visit.FriendGuestRewardGiftCounter(), 0);
    EXPECT_FALSE(visit.CanGetReward());

    // What was earned and not collected by then is paid all the same.
    for (int i = 0; i < 6; ++i) Help(i);
    // Eight new days, yet the payment comes once: 5 and 15 on top of the first week's.
    for (int day = 2; day <= 9; ++day) visit.OnNewDay();
    EXPECT_EQ(StockManager::Data().Count(5), bucks + 10);
    EXPECT_EQ(StockManager::Data().Count(4), food + 30);
}

}  // namespace
