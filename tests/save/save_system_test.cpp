/*
 * Checks how records get from memory to the store, and from there to a sync with the server. A
 * setter only marks its record as changed; EndFrame of the fixture writes the marked ones and
 * commits, so most expectations on the store follow it. Small records and a manager defined here
 * stand in for the game's own. The current world is shared state that decides the key of a world's
 * record.
 */
#include "save/save_system.h"

#include "save/fixture.h"
#include "save/savable.h"
#include "save/save_collection.h"
#include "save/unreadable_records.h"
#include "save/xor_encoder.h"

namespace {

// The key is asked of the current world, so one Shop object can be stored under different keys as
// the world changes.
class Shop : public SaveRecord<Shop> {
public:
    int Sold() const { return _sold; }
    void SetSold(int value) { Change(_sold, value); }
    std::string GetSaveKey() const override { return SaveKeys::World("ShopManager"); }
    static void Describe(Fields<Shop>& f) {
        f("Sold", &Shop::_sold);
        f("Name", &Shop::Name);
    }
    std::string Name;

private:
    int _sold = 0;
};

// Its key is only the id. A collection or a prefix set by hand makes it unique in the store.
class House : public SaveRecord<House> {
public:
    House(int id, int level) : Id(id), _level(level) {}
    void SetLevel(int value) { Change(_level, value); }
    std::string GetSaveKey() const override { return std::to_string(Id); }
    static void Describe(Fields<House>& f) {
        f("lvl", &House::_level);
        f("Id", &House::Id);
    }
    int Id;

private:
    int _level;
};

// Opens the manager's own record to the tests.
class ShopManager : public SingleSavableRepresentative<ShopManager, Shop> {
public:
    Shop& Record() { return SaveContainer; }
};

constexpr const char* Houses = "UnitsManager_Brannock_WorldUnit";

TEST_F(SaveTest, ChangedRecordsAreStoredOnceAtTheEndOfTheFrame) {
    Shop shop;
    shop.SetSold(1);
    shop.SetSold(2);
    shop.SetSold(3);
    EXPECT_FALSE(store.Has("ShopManager_Brannock"));
    EndFrame();
    EXPECT_EQ(store.GetText("ShopManager_Brannock"), R"({"Sold":3,"Name":""})");

    // With the record deleted, any write that should not happen would show at the end of the
    // frame.
    store.Delete("ShopManager_Brannock");
    shop.SetSold(3);  // no change
    shop.IsSavable = false;
    shop.SetSold(4);
    EndFrame();
    EXPECT_FALSE(store.Has("ShopManager_Brannock"));

    {
        // A record that is destroyed before the frame ends must not be written from memory that is
        // gone.
        Shop gone;
        gone.SetSold(5);
    }
    EndFrame();
    EXPECT_FALSE(store.Has("ShopManager_Brannock"));
}

TEST_F(SaveTest, ManagersReadTheRecordOfTheWorldThatIsCurrent) {
    ShopManager manager;
    manager.LoadData();
    manager.Record().SetSold(8);
    // No frame ends in this test, yet the 8 must be found in Brannock later and must not land
    // under the new world's key.
    SaveSystem::SetCurrentWorld(WorldName::Riruriviz);  // in the same frame
    manager.LoadData();
    EXPECT_EQ(manager.Record().Sold(), 0);
    // A world without a record gives default values, and these are not offered to the server until
    // SaveData is called.
    EXPECT_TRUE(manager.GetSaveDataForSync().IsEmpty());
    manager.SaveData();
    EXPECT_EQ(ToJson(manager.GetSaveDataForSync()), R"({"ShopManager_Riruriviz":{"Sold":0,"Name":""}})");

    SaveSystem::SetCurrentWorld(WorldName::Brannock);
    manager.LoadData();
    EXPECT_EQ(manager.Record().Sold(), 8);
    EXPECT_TRUE(logged.empty());
}

TEST_F(SaveTest, ARecordThatCannotBeReadIsLoggedOnceKeptAsideAndNotSent) {
    // The good name stands before the bad number, so a reader that fills fields as it goes would
    // leave "half" behind.
    const std::string key = "ShopManager_Brannock", damaged = R"({"Name":"half","Sold":"many"})";
    store.SetText(key, damaged);
    ShopManager manager;
    manager.LoadData();
    // The second load meets the same damage and must not log it again.
    manager.LoadData();
    EXPECT_EQ(manager.Record().Name, "") << "nothing stays of a half-read record";
    EXPECT_EQ(logged,
              std::vector{key + " cannot be read and is kept aside: Sold: expected a whole number, got another text"});
    EXPECT_EQ(store.GetText("Unreadable:" + key), damaged);

    // The record is stored on the phone as usual but held back from the sync for as long as its
    // key is wanted.
    manager.Record().SetSold(1);
    EndFrame();
    EXPECT_TRUE(SaveSystem::GetChangedDataForSync().WorldSave.IsEmpty()) << "the server may have a better one";
    UnreadableRecords::StopWanting(key);
    EXPECT_TRUE(SaveSystem::GetChangedDataForSync().WorldSave.Contains(key));

    // The check also reaches records of worlds that are not current. The Brannock key is no longer
    // wanted, so only this one is listed.
    store.SetText("ShopManager_ReraDed", "{}");
    ShopManager::CheckRecords();
    EXPECT_EQ(UnreadableRecords::Wanted(), std::vector<std::string>{"ShopManager_ReraDed"});
}

TEST_F(SaveTest, ADamagedListLosesNoItem) {
    for (const char* id : {"_2", "_1"}) store.SetText(Houses + std::string(id), "{}");
    // Wrong types, a null, a duplicate, a cut-off text and lists without items: each time the
    // items are found by their own records, and the mended list is written back at once.
    for (const char* list : {R"(["2",{}])", R"(["2",null])", R"(["2","2"])", R"(["2",)", "[]", "{}", "null", ""}) {
        store.SetText(Houses, list);
        EXPECT_EQ(SaveCollection(Houses).CollectionKeys(), (std::vector<std::string>{"2", "1"})) << list;
        EXPECT_EQ(store.GetText(Houses), R"(["2","1"])");
    }
}

TEST_F(SaveTest, CollectionsKeepAListOfTheirItems) {
    House first(1, 1), second(2, 1);
    {
        SaveCollection houses(Houses);
        EXPECT_EQ(houses.GetSavedKeys(), "[]");
        houses.RegisterObject(first);
        houses.RegisterObject(second);
        // Registering an item twice must not list it twice.
        houses.RegisterObject(first);
        EndFrame();
    }
    // A new collection has to find the items through the stored list, as the first one is gone.
    SaveCollection houses(Houses);
    EXPECT_EQ(houses.CollectionKeys(), (std::vector<std::string>{"1", "2"}));
    EXPECT_EQ(SaveSystem::GetSaveCollectionsKeys(),
              (std::vector<std::string>{Houses, std::string(Houses) + "_1", std::string(Houses) + "_2"}));

    // The change still waits for the end of the frame when the item is removed.
    first.SetLevel(2);
    houses.RemoveObject(first);
    houses.RemoveObject(first);
    EndFrame();  // must not bring the removed record back
    EXPECT_FALSE(store.Has(std::string(Houses) + "_1"));
    EXPECT_EQ(houses.GetSavedKeys(), R"(["2"])");
    EXPECT_EQ(ToJson(SaveSystem::GetDeletedUnitsForSync()),
              R"({"WorldSave":["UnitsManager_Brannock_WorldUnit_1"],"UserSave":[]})");
}

TEST_F(SaveTest, ASyncSendsWhatChangedAndForgetsOnlyWhatWasSent) {
    const auto changed = [] { return ToJson(SaveSystem::GetChangedDataForSync()); };
    Shop shop;
    House house(4, 1);
    // Prefix and id give the key QuestManager_User_Quest_4, which belongs to the player and so
    // goes into the other half of the sync.
    house.SaveCollectionPrefix = "QuestManager_User_Quest_";
    shop.SetSold(1);
    house.SetLevel(2);
    EndFrame();
    const std::string all = changed();
    EXPECT_EQ(all, R"({"WorldSave":{"ShopManager_Brannock":{"Sold":1,"Name":""}},)"
                   R"("UserSave":{"QuestManager_User_Quest_4":{"lvl":2,"Id":4}}})");
    EXPECT_EQ(changed(), all);  // until a sync succeeds

    house.SetLevel(3);  // while the server still works on the last one
    EndFrame();
    // Only what the last call of changed() handed out is forgotten. The shop goes, but level 3 was
    // stored after that call and stays to be sent.
    SaveSystem::ClearChangedAndDeleteData();
    EXPECT_EQ(changed(), R"({"WorldSave":{},"UserSave":{"QuestManager_User_Quest_4":{"lvl":3,"Id":4}}})");
    SaveSystem::ClearChangedAndDeleteData();

    shop.SetSold(2);
    EndFrame();
    changed();                                        // the answer never comes
    SaveSystem::SetCurrentWorld(WorldName::ReraDed);  // what the player has left behind goes along
    EXPECT_EQ(changed(), R"({"WorldSave":{"ShopManager_Brannock":{"Sold":2,"Name":""}},"UserSave":{}})");
    SaveSystem::ClearChangedAndDeleteData();
    SaveSystem::SetCurrentWorld(WorldName::Brannock);
    EXPECT_EQ(changed(), R"({"WorldSave":{},"UserSave":{}})");

    SaveSystem::RemoveFromSave(shop);
    shop.SetSold(3);
    EndFrame();  // stored again: the server must not delete it
    EXPECT_EQ(ToJson(SaveSystem::GetDeletedUnitsForSync()), R"({"WorldSave":[],"UserSave":[]})");
}

TEST_F(SaveTest, DisguisedRecordsReadBackWhateverTheySay) {
    config.BuildProfile.BuildPlayerPipelineParams.IsCipher = true;
    Shop shop;
    // Letters outside ASCII and a word that must not make a clear record pass for a disguised one.
    shop.Name = "Ёлка \U0001F384 encruption";
    shop.SetSold(1);
    EndFrame();
    const std::string stored = store.GetText("ShopManager_Brannock");
    EXPECT_TRUE(XOREncoder::IsCrypted(stored));
    EXPECT_EQ(stored.find("Sold"), stored.npos);

    config.BuildProfile.BuildPlayerPipelineParams.IsCipher = false;  // reads both forms
    EXPECT_EQ(SaveSystem::ReadText("ShopManager_Brannock"), shop.ToText());
    shop.SetSold(2);
    EndFrame();
    EXPECT_EQ(store.GetText("ShopManager_Brannock"), shop.ToText());  // in the clear, with that word in the middle
    Shop copy;
    EXPECT_TRUE(SaveSystem::LoadObject("ShopManager_Brannock", copy));
    EXPECT_EQ(copy.Name, shop.Name);
    // A missing record is answered with false and a line in the log, and the object keeps its
    // values.
    EXPECT_FALSE(SaveSystem::LoadObject("VipManager_User", copy));
    EXPECT_EQ(logged, std::vector<std::string>{"Load error, key:VipManager_User not present in save"});
}

TEST_F(SaveTest, AnotherSaveTakesThePlaceOfTheOldOneAsAWhole) {
    Shop shop;
    shop.SetSold(1);
    SaveCollection houses(Houses);
    House house(1, 1);
    houses.RegisterObject(house);
    SaveSystem::SetCurrentWorld(WorldName::Brannock);
    // These two are not in the new save and yet outlive the replacement, while SaveVersion does
    // not.
    for (const char* key : {"ContentManager_User", "AudioManagerSave_Device"}) SaveSystem::WriteText(key, "{}");
    store.SetText("SaveVersion", "1.0");
    EndFrame();

    // This change is still waiting when the save is replaced, and must not be written over the new
    // record.
    shop.SetSold(2);
    SaveSystem::ReplaceAll({{"ShopManager_Brannock", {R"({"Sold":9,"Name":""})"}}, {"VipManager_User", {"{}"}}});
    shop.SetSold(3);  // what is in memory belongs to a city that is gone
    // Every way to write is tried with the old objects: a setter, a collection and a direct save.
    // None may reach the new store.
    house.SetLevel(2);
    houses.RemoveObject(house);
    SaveSystem::SaveObject(shop);
    EndFrame();
    EXPECT_EQ(store.Keys(), (std::vector<std::string>{"AudioManagerSave_Device", "ContentManager_User",
                                                      "ShopManager_Brannock", "VipManager_User"}));
    EXPECT_EQ(SaveSystem::ReadText("ShopManager_Brannock"), R"({"Sold":9,"Name":""})");
    EXPECT_EQ(ToJson(SaveSystem::GetChangedDataForSync()), R"({"WorldSave":{},"UserSave":{}})");

    // A record that is loaded anew belongs to the new save, and its changes are stored again.
    shop = {};
    ASSERT_TRUE(SaveSystem::LoadObject("ShopManager_Brannock", shop));
    shop.SetSold(10);
    EndFrame();
    EXPECT_EQ(SaveSystem::ReadText("ShopManager_Brannock"), R"({"Sold":10,"Name":""})");
}

}  // namespace
