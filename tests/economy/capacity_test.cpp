/*
 * Checks how the capacity service turns buildings into storage volume, workers and happiness in
 * the stock. Buildings are made in the scene by Build, counted one by one with AddCapacity and
 * taken back with RemoveCapacity, while ClearCapacities returns to the land's defaults. The
 * amounts come from design files written before Start.
 */
#include "economy/fixture.h"
#include "units/unit_base.h"

namespace {

/// A building of the first level, as the map has it.
UnitBase& Build(int sid) {
    UnitBase& unit = Scene::Get().Create("root").AddChild("unit").Add<UnitBase>();
    UnitData record(sid);
    record.SetLevel(1);
    unit.Initialize(std::move(record));
    return unit;
}

}  // namespace

TEST_F(EconomyTest, BuildingsMakeRoomWorkersAndHappiness) {
    folder.Write("GameData/StoreHouseDataModel.json",
                 R"({"Admin": [{"ID": 901, "devel": [{"Id": 1, "Capacity": 50}]}]})");
    folder.Write("GameData/LivingDataModel.json",
                 R"({"Admin": [{"ID": 900, "devel": [{"Id": 1, "TechnoAmount": 4}, {"Id": 2, "TechnoAmount": 5}]}]})");
    folder.Write("GameData/DecoresDataModel.json",
                 R"({"Admin": [{"ID": 902, "devel": [{"Id": 1, "HappinessAmount": 20}]}]})");
    Start();
    CapacityService& capacity = StockManager::Capacity();
    UnitBase &barn = Build(901), &house = Build(900), &fountain = Build(902);
    const auto state = [] {
        return std::vector{Has(Volume), Has(Workers), Has(Happiness), UserManager::HappinessLevel()};
    };

    capacity.ClearCapacities();
    for (const UnitBase* unit : std::initializer_list<UnitBase*>{&barn, &house, &fountain})
        capacity.AddCapacity(*unit, NewCapacity::Loaded);
    // Workers are the land's default 3 plus the 4 of the house.
    EXPECT_EQ(state(), (std::vector{50, 7, 20, 1}));
    house.UnitData.SetLevel(2);
    // An upgrade adds just the difference between levels, 5 - 4 = 1, so the level must be raised
    // first.
    capacity.AddCapacity(house, NewCapacity::Upgraded);
    EXPECT_EQ(Has(Workers), 8);
    barn.ReplaceComponent->SetOnUndiscoveredTerritory(true);
    capacity.AddCapacity(barn, NewCapacity::Loaded);
    EXPECT_EQ(Has(Volume), 50) << "nobody can get there yet";
    EXPECT_EQ(Journal(), "") << "the server reckons it from the buildings";

    ASSERT_TRUE(StockManager::Transaction().Remove({.Materials = {{Workers, 6}}, .IsNeedVerificate = false}));
    // With 6 of 8 at work 2 are free, fewer than the house's 5, and the count stops at 0 instead
    // of -3.
    capacity.RemoveCapacity(house);
    EXPECT_EQ(Has(Workers), 0) << "the others are at work";
    capacity.RemoveCapacity(barn);
    // A second removal must not push the volume below 0.
    capacity.RemoveCapacity(barn);
    EXPECT_EQ(Has(Volume), 0);
    capacity.ClearCapacities();
    EXPECT_EQ(state(), (std::vector{0, 3, 0, 1}));
}
