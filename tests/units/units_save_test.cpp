/*
 * Checks how units are turned into saved text and back, and how the save service hands out ids. A
 * world is a list of ids under one key, one record per id under keys made from it, and a separate
 * text for the stock. The tests put such texts into the store, let the service load them, push
 * units to the world or the stock, and then compare the stored text letter by letter. Restart
 * stands for a new session: a new service has to get along with what the last one left.
 */
#include <algorithm>

#include "save/fixture.h"
#include "units/save/units_manager_save_service.h"

namespace {

/// A building with everything that a record needs.
std::string Record(int id, int sid = 57) {
    // Doubled braces print as single ones. The order of the fields matters, since tests compare
    // this text with what the service has stored.
    return fmt::format(R"({{"IsAdWatchedForProcess":false,"IsNew":false,"X":10,"Y":12,"SId":{},"Id":{}}})", sid, id);
}
UnitData Building(int sid) {
    return UnitData(sid);
}

class UnitsSaveTest : public SaveTest {
protected:
    static constexpr const char *List = "UnitsManager_Brannock_WorldUnit", *Stock = "UnitsManager_Brannock";

    /// What an earlier session has left. The values are records, or nothing for ids without one.
    void Store(const std::string& keys, const std::map<int, std::string>& records) {
        store.SetText(List, keys);
        for (const auto& [id, record] : records) store.SetText(Key(id), record);
    }
    // Key(3) gives "UnitsManager_Brannock_WorldUnit_3".
    static std::string Key(int id) { return fmt::format("{}_{}", List, id); }
    std::string Stored(const std::string& key) { return store.Has(key) ? store.GetText(key) : ""; }
    /// The game has ended after this frame, and begins again.
    void Restart() {
        // The frame ends while the old service still exists. Then emplace destroys it before the
        // next one is built, which knows no units until LoadUnits.
        EndFrame();
        service.emplace();
        service->LoadUnits();
    }
    int Logged(std::string_view text) const {
        return int(std::ranges::count_if(logged, [&](const auto& line) { return line.find(text) != line.npos; }));
    }

    std::optional<UnitsManagerSaveService> service{std::in_place};
};

TEST_F(UnitsSaveTest, ARecordIsWrittenAlwaysAlike) {
    const std::string written =
        R"({"as":4,"lvl":2,"fid":31,"IsAdWatchedForProcess":false,"IsNew":false,"X":10,"Y":12,"SId":123,"Id":7})";
    EXPECT_EQ(UnitData::Read("7", written).ToText(), written);

    UnitData zone = UnitData::Read("7", written);
    EXPECT_EQ(zone.IsZoneOpen(), std::nullopt);
    zone.SetIsZoneOpen(false);
    zone.SetIsNew(true);
    zone.SetActionState(ActionState::SimpleStage);
    // A new unit is marked twice, as "iN" and as "IsNew". "isOZ" appears once it has been set,
    // even to false, and "as" disappears with SimpleStage.
    EXPECT_EQ(zone.ToText(), R"({"iN":true,"isOZ":false,"lvl":2,"fid":31,"IsAdWatchedForProcess":false,"IsNew":true,)"
                             R"("X":10,"Y":12,"SId":123,"Id":7})");
    EXPECT_TRUE(UnitData::Read("7", R"({"IsNew":false,"iN":true,"X":0,"Y":0,"SId":1,"Id":7,"what":[]})").IsNew())
        << "of two names the later one counts";

    // The first three lack Id, SId and X in turn, and the fourth has text for a number. The fifth
    // is complete, but says 8 under key "7": a record must agree with the key it is read by.
    for (const char* broken : {R"({"X":1,"Y":1,"SId":1})", R"({"X":1,"Y":1,"Id":7})", R"({"Y":1,"SId":1,"Id":7})",
                               R"({"X":"far","Y":1,"SId":1,"Id":7})", R"({"X":1,"Y":1,"SId":1,"Id":8})", "[]", ""})
        EXPECT_THROW(UnitData::Read("7", broken), JsonError) << broken;
}

TEST_F(UnitsSaveTest, NewUnitsGetTheLowestFreeIds) {
    Store(R"(["1","2","4"])", {{1, Record(1)}, {2, Record(2)}, {4, Record(4)}});
    service->LoadUnits();
    UnitData house = Building(57), barn = Building(81);
    // PushToWorld writes the new id into the unit it is given. With 1, 2 and 4 taken, the house
    // fills the gap at 3 and the barn gets 5.
    service->PushToWorld(house, true);
    service->PushToWorld(barn, true);
    EXPECT_EQ(house.Id(), 3);
    EXPECT_EQ(barn.Id(), 5);

    Restart();
    // New ids are appended in the order of their arrival; the list is not sorted.
    EXPECT_EQ(service->UnitsId(), (std::vector{1, 2, 4, 3, 5}));
    EXPECT_EQ(service->ReadUnit(5)->SId(), 81);
    EXPECT_EQ(saves.GetChangedDataForSync().WorldSave.Size(), 4u)
        << "the new ones, their list and the first stock, and nothing that was only read";
}

TEST_F(UnitsSaveTest, DamagedRecordsCostOnlyThemselves) {
    // The list names 1 twice, 3 without a record and "x", which is no number. The record of 5
    // lacks its closing brace.
    Store(R"(["1","1","2","3","x","5"])", {{1, Record(1)}, {2, Record(2)}, {5, R"({"Id":5,"SId":57)"}});
    service->LoadUnits();
    EXPECT_EQ(service->UnitsId(), (std::vector{1, 2, 5}));
    EXPECT_EQ(Logged("Duplicate id 1 in save collection"), 1);
    EXPECT_EQ(Logged("unit with key:" + Key(3) + " not present in prefs"), 1);
    EXPECT_FALSE(service->ReadUnit(5));

    // 3 is free again because it had no record, while 5 is passed over, so the three houses get 3,
    // 4 and 6.
    for (const int id : {3, 4, 6}) {
        UnitData house = Building(57);
        service->PushToWorld(house, false);
        EXPECT_EQ(house.Id(), id) << "the id of what cannot be read stays taken";
    }
    EndFrame();
    // 3 has left its old place and stands behind 5 because the first house took it. The duplicate
    // and the "x" stay as they were.
    EXPECT_EQ(Stored(List), R"(["1","1","2","x","5","3","4","6"])") << "only what has no record is forgotten";
    EXPECT_EQ(Stored("Unreadable:" + Key(5)), R"({"Id":5,"SId":57)");
}

TEST_F(UnitsSaveTest, ABuildingKeepsItsIdOnTheWayToTheStockAndBack) {
    Store(R"(["1","2"])", {{1, Record(1)}, {2, Record(2, 81)}});
    service->LoadUnits();
    UnitData barn = *service->ReadUnit(2);
    service->Register(barn);
    service->PushToStock(barn);
    service->PushToStock(Building(57));

    Restart();
    EXPECT_EQ(Stored(List), R"(["1"])");
    EXPECT_FALSE(store.Has(Key(2)));
    // The removed key is also reported for the sync, so that the record can be deleted there too.
    EXPECT_EQ(saves.GetDeletedUnitsForSync().WorldSave, std::vector{Key(2)});
    ASSERT_EQ(service->Stock().Units().size(), 2u);
    // World and stock share one row of ids: the barn takes its 2 along, 1 is still in the world,
    // and so the other building gets 3.
    EXPECT_EQ(Stored(Stock), R"({"StockUnit":{"2":)" + Record(2, 81) +
                                 R"(,"3":{"IsAdWatchedForProcess":false,"IsNew":false,"X":0,"Y":0,"SId":57,"Id":3}}})");

    // The unit is copied before RemoveFromStock takes it away. It still carries id 2, and
    // PushToWorld keeps an id that a unit already has.
    barn = *service->Stock().Find(2);
    service->RemoveFromStock(2);
    service->PushToWorld(barn, false);
    EXPECT_EQ(barn.Id(), 2);
    Restart();
    EXPECT_EQ(service->UnitsId(), (std::vector{1, 2}));
    EXPECT_EQ(service->Stock().Units().size(), 1u);
    EXPECT_EQ(Stored(Key(2)), Record(2, 81));
}

TEST_F(UnitsSaveTest, ClearingTheMapLeavesTheStock) {
    Store(R"(["1"])", {{1, Record(1)}});
    service->LoadUnits();
    service->PushToStock(Building(81));
    service->Clear();
    EXPECT_FALSE(store.Has(List));
    EXPECT_FALSE(store.Has(Key(1)));

    Restart();
    const int level = service->Stock().Units().at(0)->Level();
    // The number passed is not the level of the unit itself: level + 1 finds the stored unit, its
    // own level does not.
    EXPECT_TRUE(service->ContainsInStockBySid(81, level + 1));
    EXPECT_FALSE(service->ContainsInStockBySid(81, level));
    EXPECT_FALSE(service->ContainsInStockBySid(57, level + 1));
}

TEST_F(UnitsSaveTest, TheStockIsNeverOverwrittenUnread) {
    // An array where an object belongs counts as an empty stock.
    store.SetText(Stock, R"({"StockUnit":[]})");
    service->LoadUnits();
    EXPECT_TRUE(service->Stock().Units().empty());

    const std::string strange = R"({"SId":57,"Id":4,"from":"a later version"})";
    store.SetText(Stock, R"({"StockUnit":{"4":)" + strange + R"(,"1":)" + Record(1) + "}}");
    Restart();
    // 1 is in the stock and 4 is held by the unreadable record, so the three pushes get 2, 3 and
    // 5.
    service->PushToStock(Building(81));
    service->PushToStock(Building(81));
    service->PushToStock(Building(81));
    EXPECT_TRUE(service->Stock().Find(5)) << "4 is taken";
    EXPECT_TRUE(service->Stock().Find(1));
    EXPECT_EQ(Stored("Unreadable:" + Key(4)), strange);

    store.SetText(Stock, R"({"StockUnit":{"4")");
    // Here the whole text is cut off, so it is kept whole under a key of its own before the push
    // replaces it.
    Restart();
    service->PushToStock(Building(81));
    EXPECT_EQ(Stored("Unreadable:" + std::string(Stock)), R"({"StockUnit":{"4")");

    const std::string stored = Stored(Stock);
    service->Reset();  // as in a friend's world
    // After a Reset the service holds no stock of the player's, and saving it now must not replace
    // the stored one.
    service->SaveStock();
    EXPECT_EQ(Stored(Stock), stored);
}

TEST_F(UnitsSaveTest, WhatIsInTwoPlacesCountsOnce) {
    Store(R"(["1","2"])", {{1, Record(1)}, {2, Record(2)}});
    // Number 2 came as a gift before the world began, and is another building.
    store.SetText(Stock, R"({"StockUnit":{"1":)" + Record(1) + R"(,"2":)" + Record(2, 81) + "}}");
    // 1 is the same building in both places, so the world keeps it and the stock drops it. 2
    // differs by SId, 57 against 81, so the one in the stock stays and gets the lowest free id, 3.
    service->LoadUnits();
    ASSERT_EQ(service->Stock().Units().size(), 1u);
    EXPECT_EQ(service->Stock().Units().front()->SId(), 81);
    EXPECT_EQ(service->Stock().Units().front()->Id(), 3);
}

TEST_F(UnitsSaveTest, EachWorldKeepsItsOwn) {
    Store(R"(["1"])", {{1, Record(1)}});
    service->LoadUnits();
    SaveSystem::SetCurrentWorld(WorldName::ReraDed);
    // The same service changes worlds: LoadUnits goes by the current world, whose name is part of
    // the keys. Ids start again at 1 there.
    service->LoadUnits();
    EXPECT_TRUE(service->UnitsId().empty());
    UnitData house = Building(57);
    service->PushToWorld(house, true);
    service->PushToStock(Building(81));
    SaveSystem::SetCurrentWorld(WorldName::Brannock);
    service->LoadUnits();
    EXPECT_EQ(service->UnitsId(), std::vector{1});
    EXPECT_TRUE(service->Stock().Units().empty());
    EXPECT_EQ(Stored("UnitsManager_ReraDed_WorldUnit"), R"(["1"])");
}

}  // namespace
