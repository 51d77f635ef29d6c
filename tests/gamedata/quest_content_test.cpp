/*
 * Imports the design data from the content folder and checks rules that link quests, materials and
 * recipes to each other and to the reward window. The fixture repeats the import for each test, so
 * a test has its own models.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/assets/data_file.h"
#include "gamedata/economy/crafting_data_model.h"
#include "gamedata/economy/material_data_model.h"
#include "gamedata/import/design_import.h"
#include "gamedata/progression/quest_data_model.h"

namespace {

/// The game's own quests: rows that load without a fault, and that no player could finish or find, are refused.
class QuestContentTest : public testing::Test {
protected:
    QuestContentTest() {
        const ImportedData data = ImportDesignData("content", 1'800'000'000);
        quests.Read(data.Files.at("models/QuestDataModel.json"));
        materials.Read(data.Files.at("models/MaterialDataModel.json"));
        FromJson(data.Files.at("models/CraftingDataModel.json"), recipes);
    }

    QuestDataModel quests;
    MaterialDataModel materials;
    CraftingData recipes;
};

TEST_F(QuestContentTest, EveryRewardHasASlotInItsWindow) {
    const auto text = DataFile::Read("content/templates/windows/quests/quest_reward_window.json");
    // Flattening turns the nested window into single values keyed by their whole path, so slots
    // can be counted by a part of that path. The count is right as long as a slot is one value: a
    // slot with two fields would count twice.
    const Json window = ParseJson(text.value()).flatten();
    const auto isSlot = [](const auto& member) {
        return member.key().find("/QuestRewardPanel/rewards/") != std::string::npos;
    };
    const auto members = window.items();
    const auto slots = std::count_if(members.begin(), members.end(), isSlot);
    for (const QuestDataItem& quest : quests.Collection())
        EXPECT_LE(std::ssize(quest.Reward), slots) << "quest " << quest.Id;
}

TEST_F(QuestContentTest, WhatARecipeMakesBelongsToAnUpdateOrTheSearchWouldMissItsProducers) {
    for (const MaterialDataItem& material : materials.GetAllData()) {
        // A material counts as made if at least one recipe has it as its output.
        const bool isMade = std::ranges::count(recipes.Items, material.Sid, &CraftingDataItem::OutMaterialId) > 0;
        EXPECT_FALSE(isMade && material.Update.empty()) << "material " << material.Sid;
    }
}

}  // namespace
