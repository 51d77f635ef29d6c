/*
 * Checks the design lookups and price calculations against a few records written to a temporary
 * folder. The fixture first writes the files, then makes the application that is given their path,
 * registers the models and at last loads the content. The tests then ask static services, whose
 * answers rest on those records.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "content/content_manager.h"
#include "economy/formulas/formula_keeper.h"
#include "economy/formulas/purchasing_price_service.h"
#include "engine/app/application.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/raw_type_constants.h"
#include "save/save_system.h"
#include "server/configuration/app_config_root.h"
#include "support/temporary_folder.h"

namespace {

/// The game's lookups over a handful of records.
class DesignLookupsTest : public testing::Test {
protected:
    // Members are built in the order declared and destroyed in reverse, so the folder must stay
    // first: its files exist before the application gets the path.
    struct Folder : TemporaryFolder {
        Folder() {
            WriteModel("CommonGameDataModel",
                       R"({"Data": [{"ID": 101, "type": "Currency", "TypedId": 1, "StatisticName": "Coins"},
                {"ID": 300, "type": "Prestige", "TypedId": 2}, {"ID": 301, "type": "Buildgolden", "TypedId": 2}, {"ID": 708}]})");
            WriteModel("MaterialDataModel", R"({"dataList": [{"ID": 101, "firstcost": {"Count": 9}},
                {"ID": 102, "firstcost": {"Count": 2.5}, "IsLimitedByStock": true}]})");
            WriteModel(
                "WorldCharacteristicModel",
                R"({"lands": [{"_id": 1, "Constant": {"Coins": 101}}, {"_id": 2, "Constant": {"Coins": 102}}]})");
            WriteModel(
                "FormulaModel",
                R"({"formulas": [{"Key": "time_skip", "Value": "x/60"}, {"Key": "port_cost", "Value": "x*y+z"}]})");
            WriteModel("PurchasingDataModel", R"({"List": [{"Id": 11, "Template": 3, "k": 2}]})");
        }
        void WriteModel(const std::string& model, std::string_view text) const {
            Write("GameData/" + model + ".json", text);
        }
    } folder;
    Application application{{.Title = "", .Version = "1", .Content = folder.Path(), .Data = folder / "data"}};
    // A member with a constructor lets the registration run after the application is made and
    // before LoadedContent.
    struct Register {
        Register() { RegisterGameDataModels(Assets::Get()); }
    } registered;
    AppConfigRoot config;
    SaveSystem saves{application.FrameEnding};
    LoadedContent content;
};

TEST_F(DesignLookupsTest, TellWhatASidStandsFor) {
    EXPECT_TRUE(RawTypeConstants::isDecor(300) && !RawTypeConstants::isDecor("Decor") &&
                !RawTypeConstants::isFood("food"));
    // The same id gets two answers: the type Buildgolden is golden for AdminDataHelper but not for
    // RawTypeConstants.
    EXPECT_TRUE(AdminDataHelper::IsGolden(301) && !RawTypeConstants::isGolden(301));
    EXPECT_TRUE(AdminDataHelper::IsCoin(101) && AdminDataHelper::IsMaterial(101) && AdminDataHelper::IsUnit(300));
    EXPECT_FALSE(AdminDataHelper::IsUnit(999) || AdminDataHelper::IsMaterial(999));
    EXPECT_EQ(AdminDataHelper::GetStatisticName(101), "Coins");
    // A record without a StatisticName answers with its id as text.
    EXPECT_EQ(AdminDataHelper::GetStatisticName(708), "708");
    EXPECT_TRUE(AdminDataHelper::IsMaterialFromInterface(32) && AdminDataHelper::IsMaterialFromInterface(101));
    EXPECT_FALSE(AdminDataHelper::IsMaterialFromInterface(102) || AdminDataHelper::IsMaterialFromInterface(0));
    // 102 carries the flag; 300 has no material record at all and still counts as limited.
    EXPECT_TRUE(AdminDataHelper::IsLimitedByStock(102) && AdminDataHelper::IsLimitedByStock(300));
    EXPECT_FALSE(AdminDataHelper::IsLimitedByStock(101));
}

TEST_F(DesignLookupsTest, PricesFollowFormulasAndCurves) {
    EXPECT_EQ(FormulaKeeper::GetPriceForSpeedUp(3600), 60);
    // The formula x/60 gives -60 here, but the price stops at 0.
    EXPECT_EQ(FormulaKeeper::GetPriceForSpeedUp(-3600), 0);
    EXPECT_EQ(FormulaKeeper::GetDeliveryCost(3, 4, 5), 17);
    EXPECT_THROW(FormulaKeeper::GetSellPrice(1), std::out_of_range);

    using Type = TemplateType;
    // The last three cases are the edges: a first cost of 0 still gives a price of 1, a template
    // cast from 9 gives 3 * 5, and a cubic far beyond int stops at the greatest int.
    const std::tuple<Type, int, float, int> cases[] = {
        {Type::Power, 3, 0, 90},        // 2 * 5 * (1 * 3^2)
        {Type::Quadratic, 3, 0, 180},   // 2 * 5 * (3 + 9 + 2 * 3)
        {Type::Coefficient, 3, 7, 30},  // 2 * 5 * 3
        {Type::Cubic, 3, 0, 620},       // 2 * 5 * (8 + 27 + 2 * 9 + 3 * 3)
        {Type::FirstCost, 3, 1.4f, 8},  // 2 * 1.4 * 3, cut
        {Type::FirstCost, 3, 0, 1},    {Type(9), 3, 0, 15}, {Type::Cubic, 100000, 0, 2147483647}};
    for (const auto& [type, amount, firstCost, price] : cases) {
        const PurchasingDataItem curve{1, "", type, 2, 1, 2, 3, 8, 0};
        EXPECT_EQ(PurchasingPriceService::GetPriceInDollars(curve, amount, firstCost), price) << int(type);
    }
    EXPECT_EQ(CleaningTerritoryHelpService::GetPriceForClearCells(3), 0);
    EXPECT_EQ(CleaningTerritoryHelpService::GetPriceForClearCells(4), 10);
    CraftingDataItem recipe;
    recipe.Formula = {{101, 10}, {102, 3}, {777, 5}};
    // Coins count as 1 each despite their firstcost of 9: 10 + 3 * 2.5, and nothing for the
    // unknown 777, makes 17.5, cut to 17.
    EXPECT_EQ(CraftingFirstCostService::CalculateFirstCost(recipe), 17);
}

}  // namespace
