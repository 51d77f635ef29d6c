#include <fmt/format.h>

#include <algorithm>
#include <nlohmann/json.hpp>

#include "economy/events/event_listener.h"
#include "economy/stock/stock_manager.h"
#include "engine/core/random.h"
#include "social/social_data_manager.h"
#include "support/game_test.h"
#include "ui/facilities/building/unit_interaction_v3_window.h"
#include "ui/framework/windows/window_manager.h"
#include "units/actions/guest_unit_action.h"
#include "units/actions/unit_action_base.h"
#include "units/activities/cleaning_territory_help_service.h"
#include "units/activities/swap_house_crafting_activity.h"
#include "units/units_manager.h"
#include "units/workers/techno_manager.h"
#include "units/workers/workers_job.h"
#include "world/grid_manager.h"
#include "world/world_manager.h"

namespace {

/// Buildings at work in a new player's town.
class WorkTest : public GameTest {
protected:
    static constexpr int Coins = 3, Logs = 9, Labourers = 33;
    static constexpr int AtFirst = 4;  // workers
    // Kinds.
    static constexpr int Cottage = 57, Woodcutter = 81, LumberMill = 44, Warehouse = 321, TownHall = 302,
                         Fountain = 601, Petrol = 308, Market = 310, Bookshop = 312, Pine = 901, Rocks = 903,
                         Woods = 426;

    WorkTest() { frameSeconds = 0.25; }

    static UnitBase& First(int sid) { return *UnitsManager::GetSingle.BySid(sid); }
    static int Count(int sid) { return StockManager::Data().Count(sid); }
    static int Free() { return Count(TechnoManager::MainId); }
    static int Happiness() { return Count(WorldManager::WorldData().Constant.Happiness); }
    /// Whether or not the warehouse has room.
    static void Give(std::vector<ScriptableIntInt> materials) {
        StockManager::Transaction().Add({.Materials = std::move(materials), .IsUnlimited = true});
    }

    static bool TryUpgrade(UnitBase& unit) { return TechnoManager::TryStartJob(unit, *unit.UpgradeActivity, false); }
    /// Gives the player the price first, without the workers.
    static void BeginUpgrade(UnitBase& unit) {
        for (const ScriptableIntInt& need : unit.UpgradeActivity->GetRequirements())
            if (need.Key != TechnoManager::MainId) Give({need});
        ASSERT_TRUE(TryUpgrade(unit));
    }
    static void Upgrade(UnitBase& unit) {
        BeginUpgrade(unit);
        unit.UpgradeActivity->ImmediatelyCompleteProcess();
        unit.MouseUp();
    }
    UnitBase& Build(int sid) {
        Play(fmt::format("do build {}", sid));
        UnitBase& unit = *UnitsManager::GetMany.All().back();
        if (unit.UnitData.Level() == 0 && unit.UpgradeActivity) Upgrade(unit);
        return unit;
    }
    /// The buildings of the visited town that a guest may help at.
    static Units AskingForHelp() {
        Units units = UnitsManager::GetMany.All();
        std::erase_if(units, [](UnitBase* unit) { return !unit->GuestActivity || !unit->GuestActivity->IsValid(); });
        return units;
    }
    void Craft(const UnitBase& unit, int recipe) { Play(fmt::format("do craft {} {}", unit.UnitData.Id(), recipe)); }
    int Left(const UnitBase& unit) { return Get(fmt::format("process {}", unit.UnitData.Id())).value("left", 0); }
    void Pause(int seconds) { Play(fmt::format("pause {} ; wait loaded ; wait 1.1", seconds)); }
    void Crash() {
        Wait(0.5);
        Kill();
        // In short frames, or a short craft would be over before the city is back.
        const double usual = std::exchange(frameSeconds, 1.0 / 60);
        ASSERT_TRUE(Start());
        frameSeconds = usual;
    }
};

TEST_F(WorkTest, ATapInTheLastTwoSecondsCompletesAndTheNextHandsOut) {
    UnitBase& warehouse = First(Warehouse);
    const int coins = Count(Coins);
    ASSERT_TRUE(TryUpgrade(warehouse));
    EXPECT_FALSE(TryUpgrade(warehouse)) << "it is under way";
    EXPECT_EQ(Count(Coins), coins - 40);
    EXPECT_EQ(Free(), AtFirst - 1);
    EXPECT_EQ(Left(warehouse), 20);

    ASSERT_TRUE(Wait([&] { return Left(warehouse) == 3; }));
    warehouse.MouseUp();
    EXPECT_TRUE(WindowManager::IsWindowOpen<UnitInteractionV3Window>());
    Play("do close UnitInteractionV3Window");
    ASSERT_TRUE(Wait([&] { return Left(warehouse) == 2; }));
    warehouse.MouseUp();
    EXPECT_FALSE(WindowManager::Get<UnitInteractionV3Window>()->IsReferenceEquals(warehouse));
    EXPECT_TRUE(warehouse.IsReadyUpgrade());
    EXPECT_EQ(Free(), AtFirst);
    EXPECT_EQ(StockManager::Data().Volume(), 100);
    warehouse.MouseUp();
    warehouse.MouseUp();
    EXPECT_EQ(StockManager::Data().Volume(), 150);
    EXPECT_EQ(warehouse.UnitData.Level(), 2);
}

TEST_F(WorkTest, CottagesBringWorkersAndRentAndLetTheTownHallGrow) {
    UnitBase &hall = First(TownHall), &cottage = Build(Cottage);
    EXPECT_EQ(Get("workers"), (Json{{"free", AtFirst + 1}, {"total", AtFirst + 1}, {"temporary", Count(Labourers)}}));
    EXPECT_EQ(Left(cottage), 180);
    Pause(180);
    const int coins = Count(Coins);
    cottage.MouseUp();
    cottage.MouseUp();
    EXPECT_EQ(Count(Coins), coins + 15);
    EXPECT_EQ(Left(cottage), 180);

    for (const ScriptableIntInt& need : hall.UpgradeActivity->GetRequirements())
        if (need.Key != TechnoManager::MainId) Give({need});
    EXPECT_FALSE(TryUpgrade(hall));
    Build(Cottage);
    EXPECT_TRUE(TryUpgrade(hall));
}

TEST_F(WorkTest, TheTopLevelCraftsFasterAndAnUpgradeDropsACraftButNotItsWorker) {
    UnitBase& woodcutter = First(Woodcutter);
    Craft(woodcutter, 1);
    EXPECT_EQ(Left(woodcutter), 10);
    Upgrade(woodcutter);
    Upgrade(woodcutter);
    const int logs = Count(Logs);
    Craft(woodcutter, 1);
    EXPECT_EQ(Left(woodcutter), 7);
    Wait(8);
    woodcutter.MouseUp();
    EXPECT_EQ(Count(Logs), logs + 5);

    UnitBase& mill = Build(LumberMill);
    Give({{Logs, 10}});
    Craft(mill, 4);
    EXPECT_EQ(Free(), AtFirst - 1);
    Upgrade(mill);
    EXPECT_EQ(Free(), AtFirst);
    EXPECT_EQ(mill.UnitData.CraftingTime(), 0);
}

TEST_F(WorkTest, LabourersFillTheGapOnceAndADemolishedDwellingTakesItsWorkerAlong) {
    UnitBase &cottage = Build(Cottage), &rocks = Build(Rocks);
    Give({{Coins, 500}, {Labourers, 5}});
    const int labourers = Count(Labourers);
    BeginUpgrade(First(Warehouse));
    BeginUpgrade(First(Woodcutter));
    BeginUpgrade(First(Fountain));
    ASSERT_EQ(Free(), 2);
    for (int tap = 0; tap < 4; ++tap) rocks.MouseUp();
    EXPECT_EQ(Count(Labourers), labourers - 1);
    EXPECT_EQ(Free(), 0);

    cottage.Destroy(true);
    EXPECT_EQ(TechnoManager::Total(), AtFirst);
    const Ref<UnitBase> watched = &rocks;
    ASSERT_TRUE(Wait([&] { return !watched; }, 100));
    const int builders = int(UnitsManager::GetMany.ByUpgrading().size());
    ASSERT_GT(builders, 0);
    EXPECT_EQ(Free(), AtFirst - builders);
    Pause(86400);
    EXPECT_EQ(Free(), AtFirst);
    EXPECT_EQ(Count(Labourers), labourers - 1);
}

TEST_F(WorkTest, ADwellingOnNewLandCountsFromItsOpening) {
    constexpr int Villa = 3665;
    First(Villa).UnitData.SetLevel(1);
    Restart();
    ASSERT_EQ(TechnoManager::Total(), AtFirst);
    UnitBase& villa = First(Villa);
    const int order = GridManager::ReadonlyNode(villa.UnitData.Position())->ZoneId;
    UnitsManager::GetZone.GetZoneUnitByOrder(order)->UpgradeActivity->GiveReady();
    EXPECT_GT(Free(), AtFirst);
    EXPECT_EQ(Free(), AtFirst + villa.GetCapacityAmount(false));
    EXPECT_EQ(TechnoManager::Total(), Free());
}

TEST_F(WorkTest, ClearingForBucksGivesEachYieldOnce) {
    const std::vector<Ref<UnitBase>> pines{&Build(Pine), &Build(Pine)};
    const int logs = Count(Logs);
    EXPECT_GT(CleaningTerritoryHelpService::GetPriceForClearUnits(pines), 0);
    CleaningTerritoryHelpService::ClearResource(pines);
    CleaningTerritoryHelpService::ClearResource(pines);
    Wait(15);
    EXPECT_EQ(Count(Logs), logs + 4);
    EXPECT_FALSE(pines[0] || pines[1]);
    EXPECT_EQ(CleaningTerritoryHelpService::GetPriceForClearUnits(pines), 0);
}

TEST_F(WorkTest, ShopsPayByThemselvesAndTheBookshopPleasesOnceItIsDone) {
    UnitBase &petrol = Build(Petrol), &bookshop = Build(Bookshop);
    EXPECT_EQ(Left(petrol), 600);
    Pause(600);
    const int coins = Count(Coins), happiness = Happiness();
    petrol.MouseUp();
    EXPECT_EQ(Count(Coins), coins + 60);
    EXPECT_EQ(Left(petrol), 600);

    for (int reward = 0; reward < 3; ++reward) {
        EXPECT_EQ(Happiness(), happiness);
        bookshop.CraftingActivity->ImmediatelyCompleteProcess();
        bookshop.MouseUp();
    }
    bookshop.UnitAction->Restore();
    EXPECT_TRUE(bookshop.IsSimpleStage());
    EXPECT_EQ(Happiness(), happiness + 25);
    Restart();
    EXPECT_EQ(Happiness(), happiness + 25);
}

TEST_F(WorkTest, TheMarketTradesOnlyWhatIsPaidAndKeepsItsOfferAndItsUpgrade) {
    const auto offer = [] {
        return *static_cast<SwapHouseCraftingActivity&>(*First(Market).CraftingActivity).CurrentSwap();
    };
    IActivity& trade = *Build(Market).CraftingActivity;
    const SwapItem first = offer();
    ASSERT_TRUE(
        StockManager::Transaction().Remove({.Materials = {{first.ResourceGive.Key, Count(first.ResourceGive.Key)}}}));
    const int before = Count(first.ResourceGot.Key);
    trade.GiveReady();
    EXPECT_EQ(Count(first.ResourceGot.Key), before);
    const int room = StockManager::Data().Volume();
    Give({first.ResourceGive, {first.ResourceGot.Key, room}});
    trade.GiveReady();
    EXPECT_EQ(Count(first.ResourceGive.Key), 0);
    EXPECT_EQ(Count(first.ResourceGot.Key), before + room + first.ResourceGot.Value) << "paid for, room or not";
    const SwapItem second = offer();
    EXPECT_NE(second.ResourceGive, first.ResourceGive);
    Restart();
    EXPECT_EQ(offer().ResourceGive, second.ResourceGive);

    BeginUpgrade(First(Market));
    Pause(86400);
    Pause(86400);
    EXPECT_TRUE(First(Market).IsReadyUpgrade()) << "the offer has changed twice meanwhile";
}

TEST_F(WorkTest, WhatTheDesignHasLostWaitsUntilItHasItAgain) {
    Build(Market).UnitData.SetFormulaId(99);
    Craft(First(Woodcutter), 1);
    First(Woodcutter).UnitData.SetFormulaId(9999);
    AllowError("recipe 9999");
    Restart();
    EXPECT_TRUE(First(Woodcutter).IsSimpleStage());
    EXPECT_LT(First(Market).UnitData.FormulaId(), 2);

    constexpr const char* Key = "UnknownRecipes_Brannock";
    std::string unknown = SaveSystem::ReadText(Key);
    ASSERT_NE(unknown.find("9999"), unknown.npos);
    SaveSystem::WriteText(Key, unknown.replace(unknown.find("9999"), 4, "1"));
    for (int start = 0; start < 2; ++start) {
        Restart();
        EXPECT_TRUE(First(Woodcutter).IsReadyCraft());
        EXPECT_EQ(First(Woodcutter).UnitData.FormulaId(), 1);
        EXPECT_EQ(SaveSystem::ReadText(Key).find("1"), std::string::npos);
    }
}

TEST_F(WorkTest, AKillLosesNoProcessAndChargesNothingAgain) {
    Give({{Coins, 1000}});
    ASSERT_TRUE(TryUpgrade(First(Warehouse)));
    ASSERT_TRUE(TryUpgrade(First(Woods)));
    Craft(First(Woodcutter), 1);
    const auto town = [] {
        return std::vector<std::int64_t>{Count(Coins), Free(), First(Warehouse).UnitData.UpgradeTime(),
                                         First(Woods).UnitData.UpgradeTime(),
                                         First(Woodcutter).UnitData.CraftingTime()};
    };
    const auto before = town();
    Crash();
    EXPECT_EQ(town(), before);

    // As after a move.
    for (const int sid : {Warehouse, Woods, Woodcutter}) First(sid).UnitAction->Restore();
    EXPECT_EQ(town(), before);
    const Watched listener;
    int completed = 0;
    EventListener::DataUpdate().Subscribe(
        &listener, [&](const EventData& event) { completed += event.Event == EventType::ImmediatelyCompleteUpgrade; });
    Pause(86400);
    EXPECT_EQ(completed, 2);
    EXPECT_TRUE(First(Warehouse).IsReadyUpgrade() && First(Woods).IsReadyUpgrade() && First(Woodcutter).IsReadyCraft());
    EXPECT_EQ(Free(), AtFirst);
}

TEST_F(WorkTest, AVisitorHelpsAtFiveOfTwentyBuildings) {
    BeginUpgrade(First(Fountain));
    const int coins = Count(Coins);
    Play("do visit-mayor ; wait loaded ; wait 1");
    const Units helped = AskingForHelp();
    ASSERT_EQ(helped.size(), 20u);
    for (std::size_t i = 0; i < 7; ++i) {
        helped[i]->MouseUp();
        helped[i]->MouseUp();
        Wait(0.1);
        EXPECT_EQ(Get("windows")["open"].back(), i >= 4 ? "GuestRewardWindow" : "GuestFriendWindow");
    }
    EXPECT_TRUE(AskingForHelp().empty());
    Play("wait 1 ; tap GuestRewardWindow/close ; wait 1 ; tap GuestFriendWindow/home ; wait 3 ; wait loaded");
    EXPECT_EQ(Count(Coins), coins + 5 * 25);
    EXPECT_TRUE(First(Fountain).IsUpgrade());
    EXPECT_EQ(Free(), AtFirst - 1);

    // However often a guest comes on one day, they help at no building twice.
    Play("do visit 2000011 ; wait 1 ; wait loaded ; wait 1 ; do help-friend 4");
    for (int visits = 0; visits < 20; ++visits) GuestUnitAction::SetRandomGuestAction();
    EXPECT_GT(AskingForHelp().size(), 20u);
    for (const UnitBase* unit : AskingForHelp())
        EXPECT_FALSE(SocialDataManager::VisitFriend()->IsPreviouslyClicked(unit->UnitData.Id()));
}

TEST_F(WorkTest, WhateverThePlayerDoesAllWorkersComeBack) {
    constexpr int Kinds[] = {Cottage, Cottage, LumberMill, Fountain, Rocks, Pine};
    RandomSource random(13);
    std::vector<int> ids;
    int checks = 0;
    Give({{Coins, 1'000'000}, {Logs, 10'000}, {101, 10'000}, {26, 10'000}, {Labourers, 6}});
    for (int step = 1; step <= 400; ++step) {
        std::erase_if(ids, [](int id) { return !UnitsManager::GetSingle.ById(id); });
        if (ids.size() < 6) {
            Play(fmt::format("do build {}", Kinds[random.Int(0, int(std::size(Kinds)))]));
            ids.push_back(UnitsManager::GetMany.All().back()->UnitData.Id());
        }
        UnitBase& unit = *UnitsManager::GetSingle.ById(ids[std::size_t(random.Int(0, int(ids.size())))]);
        const int deed = random.Int(0, 20);
        if (step % 130 == 0) {
            Crash();
        } else if (step == 200) {
            Play("do travel ReraDed ; wait 3 ; wait loaded ; do travel Brannock ; wait 3 ; wait loaded");
        } else if (deed < 5 && unit.UpgradeActivity) {
            std::ignore = TryUpgrade(unit);
        } else if (deed < 9 && unit.UnitData.SId() == LumberMill && unit.CraftingActivity && unit.IsSimpleStage()) {
            unit.UnitData.SetFormulaId(4);
            std::ignore = TechnoManager::TryStartJob(unit, *unit.CraftingActivity, false);
        } else if (deed < 16) {
            unit.MouseUp();
            unit.MouseUp();
        } else if (deed < 18) {
            unit.Destroy(true);
        } else {
            Pause(deed == 18 ? 30 : 86400);
        }
        Wait(0.25);

        ASSERT_LE(Free(), TechnoManager::Total()) << "step " << step;
        const auto hasJob = [](const UnitBase* other) { return other->UnitAction && other->UnitAction->WorkerJob; };
        if (std::ranges::any_of(UnitsManager::GetMany.All(), hasJob)) continue;
        ASSERT_EQ(Free(), TechnoManager::Total()) << "step " << step;
        ++checks;
    }
    EXPECT_GT(checks, 20);
    EXPECT_LT(checks, 380);
}

}  // namespace
