/*
 * Adds points to the stock and checks when a level follows them. Points alone change no level: it
 * moves when RecalculateLevel runs or with certain loads, and a step up brings its reward and a
 * LevelUp event. Add, Load, Frame and Start come from the fixture and drive the managers that the
 * tests share.
 */
#include "economy/fixture.h"

using Heard = std::vector<std::string>;

namespace {

auto& MyLevel() {
    return StockManager::Levels().Experience();
}

}  // namespace

TEST_F(EconomyTest, PointsMakeALevelAndEveryoneKnowsIt) {
    Listen();
    Add(Experience, 150);
    EXPECT_EQ(UserManager::UserLevel(), 1) << "nobody has looked yet";
    heard.clear();
    MyLevel().RecalculateLevel();
    EXPECT_EQ(heard, (Heard{"AddToStock 5 1", "LevelUp 2 2"}));
    EXPECT_EQ(MyLevel().CurrentLevel(), 2);
    EXPECT_EQ(UserManager::UserLevel(), 2);
    EXPECT_EQ(UserManager::MyProfile().Data().Common.Level, 2);
    // 150 points lie between the 100 that open level 2 and the 250 that end it.
    EXPECT_EQ(MyLevel().RequiredAmountCurrent(), 100);
    EXPECT_EQ(MyLevel().RequiredAmountNext(), 250);
    EXPECT_EQ(MyLevel()[2].Max, 250);
    EXPECT_EQ(MyLevel()[4].Max, 0) << "the last row only closes the table";

    // The same points give no second reward and no second event, since level 2 is already taken.
    heard.clear();
    MyLevel().RecalculateLevel();
    EXPECT_EQ(heard, Heard{});
}

TEST_F(EconomyTest, EveryLevelIsRewardedOnce) {
    Add(Experience, 999'999);
    MyLevel().RecalculateLevel();
    EXPECT_EQ(UserManager::UserLevel(), 3);
    // One jump passes two levels: 10 at the start, 1 for level 2 and 2 for level 3 make 13.
    EXPECT_EQ(Has(Bucks), 13) << "for both levels";
    EXPECT_EQ(Has(Wood), 130) << "also what finds no room";
    Frame();
    Start();
    EXPECT_EQ(UserManager::UserLevel(), 3);
    EXPECT_EQ(Has(Bucks), 13);
}

TEST_F(EconomyTest, HappinessBelongsToTheWorld) {
    const auto make = [](int sid) {
        StockManager::Transaction().Add({.Materials = {{sid, 50}}, .IsNeedVerificate = false});
        StockManager::Levels().Happiness().RecalculateLevel();
    };
    make(OtherHappiness);
    EXPECT_EQ(UserManager::HappinessLevel(), 1);
    WorldManager::SetCurrentWorldName(WorldName::ReraDed);
    Load(GameState::TransitToNewWorld);
    // Happiness moves nothing in ReraDed, just as OtherHappiness moved nothing in the world before
    // it.
    make(Happiness);
    EXPECT_EQ(UserManager::HappinessLevel(), 1);
    make(OtherHappiness);
    EXPECT_EQ(UserManager::HappinessLevel(), 2);
}

TEST_F(EconomyTest, LevelsFollowEveryLoadButThatOfAFriendsWorld) {
    Add(Experience, 150);
    Load(GameState::LoadFriendWorld);
    EXPECT_EQ(UserManager::UserLevel(), 1);
    Load(GameState::TransitToNewWorld);
    EXPECT_EQ(UserManager::UserLevel(), 2);
}
