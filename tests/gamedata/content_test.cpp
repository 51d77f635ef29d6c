#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <nlohmann/json.hpp>
#include <set>
#include <sstream>
#include <utility>

#include "engine/core/json.h"
#include "gamedata/import/design_import.h"

namespace {

/// The game's own design data: what it asks for can be had and found.
class ContentTest : public testing::Test {
protected:
    ContentTest() {
        for (const auto& [name, text] : data.Files)
            if (name.find("WorldStructure") == name.npos && name.find("Offline") == name.npos)
                models[name] = ParseJson(text);
    }
    const Json& Rows(const std::string& model, const char* list) const {
        return models.at("models/" + model + ".json").at(list);
    }

    ImportedData data = ImportDesignData("content", 1'800'000'000);
    std::map<std::string, Json> models;
    std::ostringstream missing;
};

/// A player who wants a building's next level must be able to make all that it costs with the levels that they have.
TEST_F(ContentTest, NoLevelCostsWhatOnlyLaterOnesMake) {
    constexpr int Coins = 3;  // houses pay them, too
    std::set<int> outOfReach;
    for (const Json& recipe : Rows("CraftingDataModel", "Items")) outOfReach.insert(recipe.at("out").get<int>());
    outOfReach.erase(Coins);
    const auto isThere = [&](const Json& material) { return !outOfReach.contains(material.at("Key").get<int>()); };

    std::map<std::string, Json> waiting;  // the levels that nobody can have yet
    for (const char* model : {"BuildingDataModel", "FieldDataModel"})
        for (const Json& building : Rows(model, "Admin")) waiting[building.at("ID").dump()] = building.at("devel");
    std::set<Json> known;  // recipes
    for (bool isNew = true; std::exchange(isNew, false);) {
        for (auto& [building, levels] : waiting)
            for (; !levels.empty() && std::ranges::all_of(levels[0].value("Cost", Json::array()), isThere);
                 levels.erase(0)) {
                const Json& recipes = levels[0].at("craft");
                if (recipes.is_array()) known.insert(recipes.begin(), recipes.end());
                known.insert(recipes);
            }
        for (const Json& recipe : Rows("CraftingDataModel", "Items"))
            if (known.contains(recipe.at("ID")) && std::ranges::all_of(recipe.at("items"), isThere))
                isNew |= outOfReach.erase(recipe.at("out").get<int>()) > 0;
    }
    for (const auto& [building, levels] : waiting)
        if (!levels.empty()) missing << building << " never gets what it costs: " << levels[0].at("Cost") << "\n";
    EXPECT_EQ(missing.str(), "");
}

/// "Find" asks which kinds have the material among their profits, and then the material itself for a source.
TEST_F(ContentTest, WhatIsCraftedCanBeFound) {
    std::map<Json, Json> outs, profits;  // by recipe, by building
    std::set<Json> named;
    for (const Json& recipe : Rows("CraftingDataModel", "Items")) outs[recipe.at("ID")] = recipe.at("out");
    for (const Json& kind : Rows("CommonGameDataModel", "Data")) profits[kind.at("ID")] = kind.value("Profit", Json());
    for (const Json& material : Rows("MaterialDataModel", "dataList"))
        if (material.value("findsource", 0) != 0) named.insert(material.at("ID"));
    for (const Json& building : Rows("BuildingDataModel", "Admin"))
        for (const Json& level : building.at("devel"))
            for (const Json& recipe : level.at("craft")) {
                const auto isOut = [&](const Json& profit) { return profit.at("Sid") == outs[recipe]; };
                if (!named.contains(outs[recipe]) && std::ranges::none_of(profits[building.at("ID")], isOut))
                    missing << outs[recipe] << " among the profits of " << building.at("ID") << "\n";
            }
    EXPECT_EQ(missing.str(), "");
}

}  // namespace
