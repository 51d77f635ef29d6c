/*
 * Puts materials into the stock and takes them out, and compares the amounts, the events heard,
 * the journal and the saved records. The fixture starts with 80 Wood in a stock with room for 100,
 * and with 10 Bucks, which need no room; the numbers below build on that. Transaction changes
 * amounts, Check answers questions without changing them, and Data holds what belongs to the
 * current world or to the player. Frame, Load and Start take the same state through saving, a
 * change of world and a new start.
 */
#include "activities/orders/order_table_save_data.h"
#include "activities/scouts/mission_house_save_data.h"
#include "economy/fixture.h"
#include "economy/transactions/probability_service.h"
#include "engine/store/store.h"
#include "shop/shop_manager.h"
#include "units/save/stock_units_data.h"

using Heard = std::vector<std::string>;

TEST_F(EconomyTest, OnlyWhatFindsRoomComesIn) {
    Listen();
    // There are 80 in a room for 100, so 20 of the 50 come in, and both the event and the journal
    // name 20, not 50.
    Add(Wood, 50);
    EXPECT_EQ(Has(Wood), 100);
    EXPECT_EQ(heard, Heard{"AddToStock 101 20"});
    EXPECT_EQ(Journal(), "101:20");
    Add(Wood, 1);
    EXPECT_EQ(heard.size(), 1u) << "full";

    // IsUnlimited passes over the room: 100 and 50 make 150, and the journal adds this 50 to the
    // earlier 20.
    StockManager::Transaction().Add({.Materials = {{Wood, 50}}, .IsUnlimited = true});
    Add(Bucks, 500);
    EXPECT_EQ(Has(Wood), 150);
    EXPECT_EQ(Has(Bucks), 510) << "money needs no room";
    Add(Wood, 5);
    EXPECT_EQ(Has(Wood), 150) << "what is too much already stays";
    EXPECT_EQ(Journal(), "101:70 5:500");
}

TEST_F(EconomyTest, ACostIsPaidWholeOrNotAtAll) {
    struct Case {
        std::vector<ScriptableIntInt> cost;
        bool isPaid;
        int wood, bucks;  // left of 80 and 10
    };
    for (const auto& [cost, isPaid, wood, bucks] : std::vector<Case>{
             {{{Wood, 80}, {Bucks, 3}}, true, 0, 7},
             {{{Wood, 5}, {Stone, 1}}, false, 80, 10},
             {{{Wood, 50}, {Wood, 31}}, false, 80, 10},            // together too much
             {{{Wood, INT_MAX}, {Wood, INT_MAX}}, false, 80, 10},  // also for an int
             {{{Wood, -5}}, false, 80, 10},
             {{}, true, 80, 10},
         }) {
        // Each case needs the full 80 and 10 again, so the saved data goes before the new start.
        std::filesystem::remove_all(folder / "data");
        Start();
        heard.clear();
        Listen();
        EXPECT_EQ(StockManager::Transaction().Remove({.Materials = cost}), isPaid);
        EXPECT_EQ(Has(Wood), wood);
        EXPECT_EQ(Has(Bucks), bucks);
        EXPECT_EQ(heard.size(), isPaid ? cost.size() : 0);
    }
}

TEST_F(EconomyTest, AmountsStopAtTheLargestNumber) {
    Add(Bucks, INT_MAX);
    EXPECT_EQ(Has(Bucks), INT_MAX);
    Add(Bucks, 1);
    EXPECT_EQ(Has(Bucks), INT_MAX);
    // The sum of the two entries is one more than an int can hold, so it must not be formed in an
    // int.
    EXPECT_FALSE(StockManager::Check().IsEnough(std::vector<ScriptableIntInt>{{Bucks, INT_MAX}, {Bucks, 1}}));
}

TEST_F(EconomyTest, WhoHearsOfAChangeStillFindsTheOldStock) {
    std::vector<int> seen;
    EventListener::DataUpdate().Subscribe([&](const EventData&) { seen.push_back(Has(Wood)); });
    StockManager::Transaction().OnMaterialChange().Subscribe([&](int sid) { seen.push_back(Has(sid)); });
    Add(Wood, 5);
    ASSERT_TRUE(Remove(Wood, 85));
    // DataUpdate comes before the change and OnMaterialChange after it: adding 5 shows 80 and then
    // 85, removing 85 shows 85 and then 0.
    EXPECT_EQ(seen, (std::vector{80, 85, 85, 0}));

    Frame();
    EXPECT_EQ(SaveSystem::ReadText("StockManager_Brannock").find("\"101\""), std::string::npos) << "used up, and gone";
}

TEST_F(EconomyTest, AListenerThatFailsKeepsNothingFromTheStockOrFromOtherListeners) {
    EventListener::DataUpdate().Subscribe([](const EventData&) { throw std::runtime_error("the news was too much"); });
    StockManager::Transaction().OnMaterialChange().Subscribe([](int) { throw std::runtime_error("no such counter"); });
    // The two subscribers that throw are in place before the recorder, and each transaction has a
    // second material that must still be handled after the first one's news has failed.
    Listen();
    StockManager::Transaction().Add({.Materials = {{Wood, 5}, {Bucks, 3}}});
    EXPECT_EQ(Has(Wood), 85);
    EXPECT_EQ(Has(Bucks), 13);
    EXPECT_TRUE(StockManager::Transaction().Remove({.Materials = {{Wood, 80}, {Bucks, 13}}}));
    EXPECT_EQ(Has(Wood), 5);
    EXPECT_EQ(Has(Bucks), 0);
    EXPECT_EQ(heard, (Heard{"AddToStock 101 5", "AddToStock 5 3", "RemoveFromStock 101 80", "RemoveFromStock 5 13"}));
}

TEST_F(EconomyTest, CountersWaitForIconsThatFlyToThem) {
    int changes = 0;
    StockManager::Transaction().OnMaterialChange().Subscribe([&](int) { ++changes; });
    const auto count = [&](Transaction transaction) {
        // Set back for each call, so that the result counts the changes of this one transaction.
        changes = 0;
        StockManager::Transaction().Add(transaction);
        return changes;
    };
    EXPECT_EQ(count({.Materials = {{Wood, 1}}}), 1);
    // With IsNeedToRefresh off the stock changes silently, and whoever shows the number has to be
    // told in another way.
    EXPECT_EQ(count({.Materials = {{Wood, 1}}, .IsNeedToRefresh = false}), 0);
    EXPECT_EQ(count({.Materials = {{Wood, 1}}, .RewardParams = {{.IsNeedFlyReward = false}}}), 1);
    EXPECT_EQ(count({.Materials = {{Wood, 1}}, .RewardParams = {{}}}), 1)
        << "an icon without a dashboard lands at once";
}

TEST_F(EconomyTest, WorkersStandInForOneAnotherButAreNotExchanged) {
    StockManager::Transaction().Add({.Materials = {{Workers, 2}, {Helpers, 3}}, .IsNeedVerificate = false});
    const CheckService& check = StockManager::Check();
    // For a check, 2 Workers and 3 Helpers count as 5 Workers, so of 7 there are 2 missing. Remove
    // draws on the material's own amount only, which is why 3 is refused below.
    EXPECT_TRUE(check.IsEnough(Workers, 5));
    EXPECT_EQ(check.Missing(Workers, 7), 2);
    EXPECT_EQ(check.Missing(Workers, 5), 0);
    EXPECT_FALSE(Remove(Workers, 3)) << "there are only two of them";
    EXPECT_TRUE(Remove(Workers, 2));
    // The additions were made with IsNeedVerificate off and do not appear, so the journal shows
    // the removal alone.
    EXPECT_EQ(Journal(), "32:-2");
}

TEST_F(EconomyTest, ARecordStaysThatOfItsWorld) {
    // A record takes its key from the world that is current when it is made and keeps it. Were the
    // key worked out anew on each call, a record still in memory after the switch would be saved
    // under the wrong world.
    const ShopSaveDataWorld shop;
    const OrderTableSaveData orders;
    const MissionHouseSaveData scouts;
    const StockUnitsData buildings;
    WorldManager::SetCurrentWorldName(WorldName::ReraDed);
    for (const SaveObject* record : std::initializer_list<const SaveObject*>{&shop, &orders, &scouts, &buildings})
        EXPECT_TRUE(record->GetSaveKey().ends_with("_Brannock")) << record->GetSaveKey();
    EXPECT_EQ(ShopSaveDataWorld().GetSaveKey(), "ShopManager_ReraDed");
}

TEST_F(EconomyTest, EachWorldHasItsOwnStockAndThePlayerHasHis) {
    Add(Bucks, 5);
    StockManager::Data().SetCountAvailableCells(7);
    WorldManager::SetCurrentWorldName(WorldName::ReraDed);
    // The name of the world changes before its data is loaded, so these 3 go to the stock of
    // Brannock: 80 and 3 are the 83 found on the return.
    Add(Wood, 3);  // the game still shows the old world
    Load(GameState::TransitToNewWorld);
    EXPECT_EQ(Has(Wood), 0);
    EXPECT_EQ(StockManager::Data().CountAvailableCells(), 4);
    // Bucks belong to the player and come along: 10 and 5.
    EXPECT_EQ(Has(Bucks), 15);
    StockManager::Transaction().Add({.Materials = {{Wood, 2}}, .IsUnlimited = true});

    WorldManager::SetCurrentWorldName(WorldName::Brannock);
    Load(GameState::TransitToNewWorld);
    EXPECT_EQ(Has(Wood), 83);
    EXPECT_EQ(StockManager::Data().CountAvailableCells(), 7);
    Start();
    EXPECT_EQ(Has(Wood), 83) << "a killed game loses nothing";
}

TEST_F(EconomyTest, AWipedAccountKeepsNothing) {
    Add(Bucks, 500);
    StockManager::Data().SetFavoriteState(Wood, true);
    // Lets the changes reach the store first, so that the wipe has to remove them there and the
    // load has to forget them in memory.
    Frame();
    Store::Get().DeleteAll();
    Load(GameState::ReloadWithNewSave);
    EXPECT_EQ(Has(Bucks), 10);
    EXPECT_FALSE(StockManager::Data().IsFavorite(Wood));
}

TEST_F(EconomyTest, PricesAndRoom) {
    const auto price = [](int sid, int count) { return StockManager::MaterialPrice().GetPrice(sid, count); };
    // The product has to come out as exactly 7, since rounding up anything above it would give 8.
    EXPECT_EQ(price(Wood, 10), (ScriptableIntInt{Coins, 7}));  // 0.7 each, rounded up
    EXPECT_EQ(price(Stone, 10'000'000), (ScriptableIntInt{Bucks, 20'000'000}));
    // IsInLimit answers true when the addition would go beyond the room: 80 and 20 just fill the
    // 100, while 21 is one too many. Bucks have no limit to pass.
    EXPECT_FALSE(StockManager::Check().IsInLimit(Wood, 20));
    EXPECT_TRUE(StockManager::Check().IsInLimit(Wood, 21));
    EXPECT_FALSE(StockManager::Check().IsInLimit(Bucks, 1000));
}

TEST_F(EconomyTest, NewAvatarsWaitToBeLookedAt) {
    auto& elements = StockManager::CustomProfileElements();
    // The second piece of the same sid adds nothing to the count, and Bucks are no profile
    // element.
    Add(700, 1);
    Add(700, 1);
    Add(Bucks, 1);
    EXPECT_EQ(elements.CountAll(), 1);
    EXPECT_TRUE(elements.IsNew(700));
    // The function names those that stay new, not those that were seen: 700 is still counted after
    // this call, and goes when the next function keeps nothing.
    elements.SetAsViewed([](int sid) { return sid == 700; });
    EXPECT_EQ(elements.Count([](int) { return true; }), 1);
    elements.SetAsViewed([](int) { return false; });
    EXPECT_EQ(elements.CountAll(), 0);
}

TEST_F(EconomyTest, DiceGiveEachMaterialOnce) {
    const auto roll = [](std::vector<ProbabilityElement> elements, int boost = 0) {
        return ProbabilityService::CalculateReward(elements, 2, boost);
    };
    using Reward = std::vector<ScriptableIntInt>;
    // Probability, count, tries, sid.
    EXPECT_EQ(roll({{100, 5, 0, Wood}, {99, 1, 3, Stone}, {99, 1, 1, Wood}, {50, 9, 0, Bucks}}),
              (Reward{{Wood, 12}, {Stone, 6}}));
    int wins = 0;
    for (int i = 0; i < 10000; ++i) wins += !roll({{30, 1, 1, Wood}}, 10).empty();
    // 30 and a boost of 10 win in 41 of 100 rolls, so about 4100 of 10000; the standard deviation
    // is near 49, and the margin is about three times that.
    EXPECT_NEAR(wins, 4100, 150);  // one more than forty in a hundred
}
