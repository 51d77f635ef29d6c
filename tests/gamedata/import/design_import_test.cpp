/*
 * Checks the import that turns loosely written design files into the model files the game loads. A
 * test writes its input under design/ or worlds/ and calls Import(), which converts the folder,
 * writes the results under built/ and loads them into GameData. The assertions then compare
 * Errors() with the expected places in the input and look at the loaded models, so both the
 * conversion and the reading back are covered. A mistake is reported while the rest of the import
 * goes on.
 */
#include "gamedata/import/design_import.h"

#include <algorithm>

#include "engine/assets/fixture.h"
#include "gamedata/common/common_game_data_model.h"
#include "gamedata/economy/bank_data_model.h"
#include "gamedata/economy/crafting_data_model.h"
#include "gamedata/economy/level_data_model.h"
#include "gamedata/economy/material_data_model.h"
#include "gamedata/economy/purchasing_data_model.h"
#include "gamedata/economy/start_stock_data_model.h"
#include "gamedata/game_data.h"
#include "gamedata/life/annex_data_model.h"
#include "gamedata/life/personage_data_model.h"
#include "gamedata/life/wish_data_model.h"
#include "gamedata/offers/offers_data_model.h"
#include "gamedata/offers/reward_models.h"
#include "gamedata/presentation/custom_profile_data_model.h"
#include "gamedata/progression/quest_data_model.h"
#include "gamedata/units/cars_citizen_data_model.h"
#include "gamedata/units/facility_kinds.h"
#include "gamedata/units/levelled_kinds.h"
#include "gamedata/units/shop_unit_data_model.h"
#include "gamedata/world/world_characteristic_model.h"
#include "gamedata/world/world_structure_model.h"

namespace {

// A fixed time, so that which offers are over does not depend on the day the tests run.
constexpr std::int64_t Now = 1'700'000'000;

/// A small content folder, whose models the game then reads.
class DesignImportTest : public AssetTest {
protected:
    DesignImportTest() { RegisterGameDataModels(assets); }

    // Call this after the input files are written. The results must be on disk before ReadModels,
    // as the game's loader reads them from there.
    void Import() {
        result = ImportDesignData(folder.Path(), Now);
        for (const auto& [name, content] : result.Files) Write("built/" + name, content);
        data.ReadModels(Assets::LoadFolder("built"));
    }
    /// The errors without the folder, one a line.
    std::string Errors() const {
        std::string all;
        // Cuts the folder and the slash after it from the start of an error. A path further inside
        // the text stays whole, which is why one expected error below contains folder.Path().
        for (const std::string& error : result.Errors)
            all +=
                (error.starts_with(folder.Path().string()) ? error.substr(folder.Path().string().size() + 1) : error) +
                "\n";
        return all;
    }

    ImportedData result;
    GameData data;
};

TEST_F(DesignImportTest, JoinsFilesAndNamesMistakesByTheirPlace) {
    // The // line inside the text checks that design files may hold comments.
    Write("design/a.json", R"({
    "crafting": {
        // Flour, bread and what only looks like it.
        "1": { "ID": 1, "enable": 1, "out": 101, "count": 2, "items": [{ "Key": 5, "Value": 1 }] },
        "2": { "ID": 2, "enable": 1, "out": 102,
               "items": { "1": { "Key": 5, "Value": "two" } } },
        "3": { "ID": 3, "enable": 0, "enabled": 1, "out": 103 }
    },
    "quests": { "7": { "ID": 70, "parent": 999999 } },
    "updates": [{ "_id": "first", "Order": 2 }]
})");
    // Repeats the key crafting.1 of a.json, which is an error, and the first entry stays. Lists
    // are joined instead: "third" is the second entry here but is reported as updates[2], after
    // the one from a.json.
    Write("design/more/b.json", R"({
    "crafting": { "1": { "ID": 1, "enable": 1, "out": 555 }, "4": { "ID": 4, "enabled": "1", "out": 101, "visual": 9 } },
    "quests": { "3": { "parent": 7, "Missions": { "1": { "func": "sum", "Target": { "a": 101 } } } } },
    "updates": [{ "_id": "second", "Order": -1.5 }, { "_id": "third", "Lands": 5 }],
    "theme": "none"
})");
    Write("design/broken.json", "{\n  \"faq\": [,]\n}");
    Import();
    // Mistakes found while reading and joining the files come first, then those of the sections,
    // and the latter do not follow the order in the file.
    EXPECT_EQ(
        Errors(),
        "design/broken.json:2:11: syntax error while parsing value - unexpected ','; expected '[', '{', or a literal\n"
        "design/more/b.json: crafting.1: " +
            folder.Path().string() +
            "/design/a.json has it already\n"
            "design/more/b.json:5:14: theme: expected a list, got a text\n"
            "design/more/b.json:4:80: updates[2].Lands: expected a list, got a number\n"
            "design/a.json:6:53: crafting.2.items.1.Value: expected a whole number, got another text\n");
    // The wrong value in crafting.2 costs just that recipe, so CraftingDataModel is not listed.
    // The mistakes in "theme" and "updates" break their whole models.
    EXPECT_EQ(result.Broken, (std::vector<std::string>{"models/ThemeDataModel.json", "models/UpdateDataModel.json"}));

    const auto* recipes = data.GetModel<CraftingDataModel>();
    ASSERT_TRUE(recipes);
    // Recipe 2 has the unreadable amount. Recipe 3 is off, because its "enable" of 0 outweighs its
    // "enabled" of 1.
    EXPECT_FALSE(recipes->GetItem(2) || recipes->GetItem(3));
    EXPECT_EQ(recipes->GetRecipesProducingMaterial(101).size(), 2u);
    // Without a "visual" the recipe shows its product, 101, while recipe 4 names 9.
    EXPECT_EQ(recipes->GetItem(1)->VisualRecipeId, 101);
    EXPECT_EQ(recipes->GetItem(4)->OutViewId(), 9);

    const auto* quests = data.GetModel<QuestDataModel>();
    ASSERT_TRUE(quests);
    // Quests are ordered by key and not by file: 3 comes before 7, although a.json is read first.
    // The key becomes Id and "ID" becomes QuestId, so quest 7 has QuestId 70.
    EXPECT_EQ(quests->Collection()[0].Id, 3);
    EXPECT_EQ(quests->StartingQuestDataItem().QuestId, 70);
    EXPECT_TRUE(quests->GetItem(7)->IsDialog());
    // Objects with arbitrary keys serve as lists: mission "1" lands at index 0, and the target {
    // "a": 101 } becomes [101].
    const MissionData& mission = quests->GetItem(3)->Missions.at(0);
    EXPECT_EQ(mission.Function, CountingFunction::sum);
    EXPECT_EQ(mission.Target, std::vector<int>{101});

    // By now the folder also holds built/, and a second run must still give the same files.
    EXPECT_EQ(ImportDesignData(folder.Path(), Now).Files, result.Files);
}

TEST_F(DesignImportTest, LeavesOutWhatIsOver) {
    // Builds one offer as JSON. Doubled braces are literal ones for fmt, and the arguments go in
    // as id, duration, start, which is not the order of the parameters.
    const auto offer = [](int id, std::int64_t start, int duration, const char* event) {
        return fmt::format(R"({{"_id": {}, "Duration": {}, "StartParams": {{"StartTime": {}, "event": {{{}}}}}}})", id,
                           duration, start, event);
    };
    // Durations count in days: offer 3 began 86000 seconds ago and still runs, as a day has 86400.
    // Offer 1 ended long ago, at 5 + 100 * 86400. Offer 2 with duration 0 has no end, offer 4 has
    // yet to start, and 5 and 6 are tied to an event, so their old start does not count.
    const std::string offers = offer(1, 5, 100, "") + "," + offer(2, 5, 0, "") + "," + offer(3, Now - 86000, 1, "") +
                               "," + offer(4, Now + 9, 1, "") + "," + offer(5, 5, 100, R"("eventId": 29)") + "," +
                               offer(6, 5, 100, R"("quests": [3])");
    Write("design/a.json", fmt::format(R"({{"offers": [{}], "banners": [{}], "annex": {{
        "a": {{"_id": 1, "Enabled": false}}, "b": {{"_id": 2, "Enabled": 1}}}}}})",
                                       offers, offer(1, 5, 100, "")));
    Import();
    EXPECT_EQ(Errors(), "");
    std::string ids;
    // The ids have one digit, so the joined text checks both which offers are left and their
    // order.
    for (const OffersDataItem& item : data.GetModel<OffersDataModel>()->OffersDataCollection())
        ids += std::to_string(item.Id);
    EXPECT_EQ(ids, "23456");
    EXPECT_TRUE(data.GetModel<OffersDataModel>()->BigBannerDataCollection().empty());
    ASSERT_EQ(data.GetModel<AnnexDataModel>()->AnnexCollection().size(), 1u);
    EXPECT_TRUE(data.GetDataByModel<AnnexDataModel>(2));
}

TEST_F(DesignImportTest, TakesTheStorageApart) {
    // One section feeds many models, chosen by "type". The entries 20 to 25 differ in market,
    // price and faults to show which of them reach the shop.
    Write("design/storage.json", R"({
    "storage": {
        "300": { "ID": 300, "type": "Building", "enable": 1, "market": 2, "order": 7, "visible": 1, "Relation": { "1": 301 },
            "devel": { "2": { "time": 60, "craft": [2, 3] }, "1": { "time": 10, "craft": { "a": 1, "b": 2 } } },
            "instance": {
                "cost": { "1": { "101": 50 }, "2": { "101": "120" }, "3": {} }, "level": { "2": 4 }, "p": { "3": 15 },
                "infra": { "2": { "building": [300], "level": { "0": 1 }, "count": ["2"] } },
                "shopSpawnPosition": { "1": { "x": "", "y": 20 } } } },
        "20": { "ID": 20, "type": "Hut", "enable": 1, "market": 4, "price": { "101": 5 }, "dark": null, "backviewcolor": -1 },
        "21": { "ID": 21, "type": "Hut", "enable": 1, "market": 4 },
        "22": { "ID": 22, "type": "Hut", "enable": 1, "market": 0 },
        "23": { "ID": 23, "type": "Hut", "enable": 1, "market": 1, "price": { "101": 5 } },
        "24": { "ID": 24, "type": "Hut", "enable": 1, "market": 4, "price": { "coins": 5 } },
        "25": { "ID": 25, "type": "Hut", "enable": 1, "market": 4, "instance": { "cost": { "1": {} }, "level": { "1": "one" } } },
        "101": { "ID": 101, "type": "Currency", "enable": 1, "StatisticName": null },
        "60": { "ID": 60, "type": "Frame", "View": "gold" },
        "61": { "ID": 61, "type": "Citizen", "age": "Kid", "sex": "man" },
        "62": { "ID": 62, "type": "Citizen", "age": "kid", "sex": "robot", "IsCanRun": 0 },
        "63": { "ID": 63, "type": "Citizen", "sex": 1 },
        "5386": { "ID": 5386, "type": "Port", "DeliveryUnits": [{ "Color": 7, "Containers": [{ "usual": 0 }] }] },
        "70": { "ID": 70, "type": "Energy", "enabled": 1, "out": 9, "count": "30", "price": { "5": 12 } },
        "71": { "ID": 71, "type": "Energy", "enabled": 0, "out": 9, "price": { "5": 12 } }
    },
    "levels": [{ "ID": 2, "experience": 40 }, { "ID": 0, "bonus": [{ "Key": 5, "Value": 1 }] }]
})");
    Import();
    EXPECT_EQ(Errors(),
              "design/storage.json:13:77: storage.24.price: expected amounts by sid\n"
              "design/storage.json:14:119: storage.25.instance.level.1: expected a whole number, got one\n");

    const auto* shop = data.GetModel<ShopUnitDataModel>();
    std::string sids;
    for (const ShopUnitDataItem& item : shop->GetCollection()) sids += std::to_string(item.Sid) + " ";
    // Ordered by number, not as text. With market 4, 20 stays for its price and 21 goes for the
    // lack of one. 22 has market 0 and needs none, 23 is out with market 1 despite its price, and
    // 24 and 25 are dropped for their errors.
    EXPECT_EQ(sids, "20 22 70 101 300 ");
    const ShopUnitDataItem& mill = *shop->GetItem(300);
    // Counted from the two entries of "devel", not from the three instances below.
    EXPECT_EQ(mill.LevelCount, 2);
    EXPECT_EQ(mill.DefaultOrder, 7);
    // The input groups values by property and then by instance number; the model turns this round.
    // So "level": { "2": 4 } ends up as UserLevel 4 of the second instance and "p": { "3": 15 } as
    // Passing of the third. The empty x of the first position is read as 0.
    EXPECT_EQ(
        ToJson(mill.UnitInstance),
        R"([{"Cost":[{"Key":101,"Value":50}],"ShopSpawnPosition":{"x":0,"y":20}},)"
        R"({"UserLevel":4,"InfrastructureRequirements":{"Sid":300,"Level":1,"Count":2},"Cost":[{"Key":101,"Value":120}],"ShopSpawnPosition":{"x":0,"y":0}},)"
        R"({"Passing":15,"Cost":[],"ShopSpawnPosition":{"x":0,"y":0}}])");
    EXPECT_EQ(shop->GetItem(20)->BackView, BackViewType::Default);

    // The levels of "devel" keep the order of the file, "2" before "1". That gives 2, 3 and then
    // 1, 2, where the repeated 2 is dropped. It also puts Id 1 at index 1.
    EXPECT_EQ(data.GetModel<BuildingDataModel>()->GetRecipes(300), (std::vector<int>{2, 3, 1}));
    EXPECT_EQ(data.GetDataByModel<BuildingDataModel>(300)->Levels[1].Id, 1);
    EXPECT_EQ(data.GetDataByModel<CommonGameDataModel>(101)->TypedId, EntityType::Material);
    // A frame goes into two models, the materials and the custom profile.
    EXPECT_TRUE(data.GetDataByModel<MaterialDataModel>(60)->ForGlobalStock);
    EXPECT_EQ(data.GetDataByModel<CustomProfileDataModel>()->frames.at(0).View, "gold");
    const auto& citizens = data.GetDataByModel<CarsCitizenDataModel>()->Citizens;
    // "Kid" with a capital is not recognised and falls back to Adult. Running is allowed unless
    // the entry says otherwise.
    EXPECT_TRUE(citizens[0].Age == Age::Adult && citizens[0].Sex == Sex::Man && citizens[0].IsCanRun);
    // An unknown sex such as "robot" becomes Woman, while the number 1 of the third citizen is
    // read as Man.
    EXPECT_TRUE(citizens[1].Age == Age::Kid && citizens[1].Sex == Sex::Woman && !citizens[1].IsCanRun);
    EXPECT_EQ(citizens[2].Sex, Sex::Man);
    // The price { "5": 12 } is split: its key 5 is the Price here, and its value 12 turns up as
    // PriceInDollars in the bank below.
    EXPECT_EQ(data.GetDataByModel<EnergyDataModel>(70)->Price, 5);
    EXPECT_FALSE(data.GetDataByModel<EnergyDataModel>(71));
    const DeliveryUnit& plane = data.GetDataByModel<PortDataModel>(5386)->DeliveryUnits.at(0);
    EXPECT_EQ(plane.Id(), "5386-PlaneRed");
    // A "usual" of 0 sets no limit, which the model expresses as the largest 32-bit int.
    EXPECT_EQ(plane.Capacity, 2147483647);
    EXPECT_EQ(data.GetDataByModel<BankDataModel>()->FoodBankData.at(0).PriceInDollars, 12);

    const auto& levels = data.GetDataByModel<LevelDataModel>()->ExperienceLevelDatas;
    // The level with ID 0 stands second in the input and comes first here, so its neighbour's
    // experience of 40 is at index 1.
    EXPECT_EQ(levels[0].Index, 0);
    // Of the shop's units, 22 with market 0 and the currency 101 are not offered as buildings.
    EXPECT_EQ(levels[0].AvailableBuildings, (std::vector<int>{20, 70, 300}));
    EXPECT_EQ(levels[1].CapacityCurrent, 40);
}

TEST_F(DesignImportTest, ReadsSectionsWithRulesOfTheirOwn) {
    // These sections mix arrays with objects and have one faulty entry each in "watch",
    // "guestbonus" and "formulas".
    Write("design/a.json", R"({
    "wish": { "w2": { "Id": 2, "Icon": "QX_Ice", "sex": ["man", "robot"], "age": ["kid"], "target": { "101": 1, "7": {} } },
              "w1": { "Id": 1, "Icon": "Cake", "stop": 1 } },
    "watch": { "Usual": { "probability": "", "sid": [5], "min": [1], "max": ["3"] }, "Medium": {}, "Rare": { "sid": [5], "min": [] } },
    "additional": [{ "Id": 11, "Title": "a, b", "Template": 3, "k": "0,5" }, { "Id": 2, "Title": "Fallback" }],
    "config": { "Materials": { "5": "100", "2": 0 } },
    "lands": [{ "_id": 2, "stock": [{ "Key": 1, "Value": 2 }], "Update": { "Admin": "u2" } }],
    "updates": { "x": { "_id": "late", "Order": 5, "Lands": [2] }, "y": { "_id": "u2", "Order": 1, "Lands": { "1": 2 } } },
    "guestbonus": [{ "day": 4, "bonus": { "5": 1 } }, { "day": 1, "bonus": { "five": 1 } }],
    "personages": [{ "_id": 3, "Poses": { "7": "Full", "2": "Sad" } }, { "_id": 4, "Poses": ["Zero"] }],
    "vip": [{ "stage": 1, "bucks": 10, "bonus": { "5": 3 } }],
    "formulas": [{ "Key": "time_skip", "Value": "x/60" }, { "Key": "bad", "Value": "2*(x" }]
})");
    Import();
    EXPECT_EQ(Errors(),
              "design/a.json:12:59: formulas[1]: formula bad: Missing parenthesis\n"
              "design/a.json:9:76: guestbonus[1].bonus: expected amounts by sid\n"
              "design/a.json:4:108: watch.Rare: \"sid\", \"min\" and \"max\" need the same length\n");

    const auto& wishes = data.GetDataByModel<WishDataModel>()->Data;
    // The prefix QX_ is added where it is missing and not doubled on "QX_Ice". The wish with Id 1
    // comes first, although w2 precedes it in the file.
    EXPECT_EQ(wishes[0].Icon, "QX_Cake");
    EXPECT_TRUE(wishes[0].IsStopWatch);
    EXPECT_EQ(wishes[1].Icon, "QX_Ice");
    // An unknown sex in a list is dropped, unlike that of a citizen, which falls back to a
    // default.
    EXPECT_EQ(wishes[1].Sex, std::vector<Sex>{Sex::Man});
    // The targets are the keys of the object, in file order, whatever their values are.
    EXPECT_EQ(wishes[1].Targets, (std::vector<int>{101, 7}));

    const auto* curves = data.GetModel<PurchasingDataModel>();
    // A decimal comma is accepted: "0,5" is 0.5.
    EXPECT_EQ(curves->GetItem(11).k, 0.5f);
    // No row has the id 99, so the lookup gives the "Fallback" row instead of nothing.
    EXPECT_EQ(curves->GetItem(99).Id, 2);

    // Joins two sections: the materials of "config" become UserData, with file order and the
    // amount 0 kept, and the "stock" of a land becomes Stock under that land's id.
    EXPECT_EQ(
        ToJson(*data.GetDataByModel<StartStockDataModel>()),
        R"({"UserData":[{"Key":5,"Value":100},{"Key":2,"Value":0}],"Stock":[{"NameWorld":2,"StockData":[{"Key":1,"Value":2}]}]})");
    const auto& updates = data.GetDataByModel<WorldCharacteristicModel>(WorldName::ReraDed)->AllUpdates;
    ASSERT_EQ(updates.size(), 2u);
    // Sorted by Order, so "u2" with 1 precedes "late" with 5. Both name land 2, one in a list and
    // the other in an object.
    EXPECT_EQ(updates[0].Id, "u2");
    EXPECT_TRUE(data.GetDataByModel<UpdateDataModel>("late"));
    // Updates are found by their text id. The 5 is the Order of "late" and must not match.
    EXPECT_FALSE(data.GetDataByModel<UpdateDataModel>(5));
    // Day 1 was rejected for its key "five", so the lookup gives day 4.
    EXPECT_EQ(data.GetDataByModel<GuestRewardDataModel>(0)->Id, 4);
    EXPECT_EQ(data.GetDataByModel<PersonageDataModel>(3)->FullHeight(), "Full");
    // Poses given as a plain list take their index as key.
    EXPECT_EQ(data.GetDataByModel<PersonageDataModel>(4)->Poses[0].Key, 0);
    EXPECT_EQ(data.GetDataByModel<BankDataModel>()->VipDatas[0].RewardItemAmount, 3);
}

TEST_F(DesignImportTest, MakesTheGroundOfAWorld) {
    // Zone 426 names the update "u1", the admin update of land 1. Zone 427 names another, so it
    // must not become a territory's zone although its order is lower.
    Write("design/a.json", R"({ "lands": [{ "_id": 1, "update": { "admin": "u1" } }, { "_id": 2 }, { "_id": 3 }],
        "storage": { "426": { "ID": 426, "type": "Zones", "enable": 1, "update": "u1", "order": 2 },
                     "427": { "ID": 427, "type": "Zones", "enable": 1, "update": "other", "order": 1 } } })");
    Write("worlds/1/Matrices/Walkable.json", R"({ "[4,2]": [1, 1, 1, 1, 1, 1, 1, 1] })");
    Write("worlds/1/Matrices/Territory.json", R"({ "[4,2]": [1, 1, 1, 0, 2, 2, 2, 2] })");
    Write("worlds/1/ZoneParams.json", R"({ "CenterParams": { "426": { "Position": { "x": 1.5, "y": -2 } } } })");
    Write("worlds/1/WorldCharacteristic.json",
          R"({ "ConstRoadId": 9, "CameraDefaultPosition": { "x": 3, "y": 4, "z": -10 } })");
    // Has three numbers for four cells. World 3 is reported, and world 1 must be built all the
    // same.
    Write("worlds/3/Matrices/Walkable.json", R"({ "[2,2]": [1, 1, 1] })");
    Import();
    EXPECT_EQ(Errors(), "worlds/3/Matrices/Walkable.json: 2 x 2 cells need 4 numbers, not 3\n");

    const auto* model =
        Assets::Load<WorldStructureModel>("built/worlds/1_(WR)_WorldStructureModel.WorldStructureModel");
    ASSERT_TRUE(model);
    const WorldStructureDataItem& world = *model->GetItem();
    EXPECT_EQ(world.Size, Int2(4, 2));
    std::string cells;  // as they lie on the map
    for (int y = 0; y < 2; ++y)
        for (int x = 0; x < 4; ++x)
            cells += fmt::format("{}{} ", world[{x, y}].TerritoryId, world[{x, y}].Interactable ? "+" : "-");
    // The matrix runs down the columns, so a cell lies at x * 2 + y. The single 0 at index 3 is
    // therefore x 1, y 1, the sixth cell printed here. Every cell is walkable, yet just those of
    // territory 2, which has a zone, are interactable.
    EXPECT_EQ(cells, "1- 1- 2+ 2+ 1- 0- 2+ 2+ ");
    ASSERT_EQ(world.Territories.size(), 2u);
    // The cell with 0 belongs to no territory, which leaves 3 cells for the first and 4 for the
    // second. SecurityId 0 stands for no zone.
    EXPECT_TRUE(world.Territories[0].Size == 3 && world.Territories[0].SecurityId == 0);
    EXPECT_TRUE(world.Territories[1].Size == 4 && world.Territories[1].SecurityId == 426);
    EXPECT_EQ(world.Territories[1].ZoneCenterParams->Position, Vec2(1.5f, -2));
    // ZoneParams.json gives just a position, so the zoom keeps its default and the sound
    // parameters below stay unset.
    EXPECT_EQ(world.Territories[1].ZoneCenterParams->ZoomCoef, 6);
    EXPECT_FALSE(world.Territories[1].ZoneSoundParams);
    // The z of the input is dropped.
    EXPECT_EQ(world.MapCharacteristic->CameraDefaultPosition, Vec2(3, 4));
    // The width is 4, so x 4 is the first column outside. The extra parentheses keep the macro
    // from splitting the argument at the comma in the braces.
    EXPECT_THROW((world[{4, 0}]), std::out_of_range);
}

}  // namespace
