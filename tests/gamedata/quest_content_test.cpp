#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <nlohmann/json.hpp>

#include "engine/assets/data_file.h"
#include "gamedata/economy/crafting_data_model.h"
#include "gamedata/economy/material_data_model.h"
#include "gamedata/import/design_import.h"
#include "gamedata/progression/quest_data_model.h"
#include "gamedata/units/shop_unit_data_model.h"

namespace {

/// The game's own quests: rows that load without a fault, and that no player could finish or find, are refused.
class QuestContentTest : public testing::Test {
protected:
    QuestContentTest() {
        const ImportedData data = ImportDesignData("content", 1'800'000'000);
        quests.Read(data.Files.at("models/QuestDataModel.json"));
        materials.Read(data.Files.at("models/MaterialDataModel.json"));
        shop.Read(data.Files.at("models/ShopUnitDataModel.json"));
        FromJson(data.Files.at("models/CraftingDataModel.json"), recipes);
    }

    bool IsMaterial(int sid) const { return std::ranges::count(materials.GetAllData(), sid, &MaterialDataItem::Sid); }
    /// The player may have done it for the last time before the quest asks.
    bool IsLimited(const MissionData& mission) const {
        using enum EventType;
        const auto isCounted = [&](const ShopUnitDataItem& item) {
            return item.MaxCountOnMap > 0 && std::ranges::count(mission.Target, item.Sid) > 0;
        };
        if (mission.Event == BuyFromShop) return std::ranges::any_of(shop.GetCollection(), isCounted);
        if (mission.Event == StartUpgrade || mission.Event == ReadyUpgrade) return !mission.Target.empty();
        return mission.Event == LevelUp || mission.Event == UnlockLand;
    }

    /// Empty for a sound one.
    std::string FaultOf(const MissionData& mission) const {
        using enum EventType;
        const EventType event = mission.Event;
        if (mission.Amount < 1) return "needs nothing";
        if (mission.Target.empty() && mission.Crafting.empty()) return "has no Target, and so no icon";
        if (IsLimited(mission) && !mission.IsNeedAutoCompleteOnInit) return "can be done only so often: it needs score";
        if (event == ReadyHut || event == ReadyGolden) {
            if (!std::ranges::all_of(mission.Target, [&](int sid) { return IsMaterial(sid); }))
                return "waits for a building, but its event carries the material";
            if (mission.MapSids.empty() && mission.MapIds.empty()) return "names no building to find";
        }
        if ((event == StartUpgrade || event == ReadyUpgrade) && mission.Level < 1) return "has no Level";
        if (event == ReadyUpgrade && mission.Amount > 1)
            return "is credited with its Level, not with a number of buildings";
        if (event == FinishMissionHouse && mission.MapIds.empty()) return "names no scouts in MapIds";
        if ((event == VisitLand || event == UnlockLand) && mission.Land == WorldName::Undefined) return "has no Land";
        return {};
    }

    QuestDataModel quests;
    MaterialDataModel materials;
    ShopUnitDataModel shop;
    CraftingData recipes;
};

TEST_F(QuestContentTest, EveryMissionCanBeDoneAndFound) {
    for (const QuestDataItem& quest : quests.Collection())
        for (const MissionData& mission : quest.Missions) {
            EXPECT_EQ(FaultOf(mission), "") << "mission " << quest.Id << "/" << mission.Id;
            EXPECT_EQ(std::ranges::count(quest.Missions, mission.Id, &MissionData::Id), 1) << "quest " << quest.Id;
        }
}

TEST_F(QuestContentTest, EveryQuestHangsBelowTheStartingOne) {
    std::map<int, int> parents;
    for (const QuestDataItem& quest : quests.Collection()) parents[quest.Id] = quest.ParentId;
    EXPECT_EQ(std::ranges::count(quests.Collection(), QuestDataModel::Root, &QuestDataItem::ParentId), 1);
    for (auto [id, above] : parents) {
        for (std::size_t steps = 0; steps < parents.size() && parents.contains(above); ++steps)
            above = parents.at(above);
        EXPECT_EQ(above, QuestDataModel::Root) << "the parents of quest " << id << " go in a circle, or end nowhere";
    }
}

TEST_F(QuestContentTest, EveryRewardHasASlotInItsWindow) {
    const auto text = DataFile::Read("content/templates/windows/quests/quest_reward_window.json");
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
        const bool isMade = std::ranges::count(recipes.Items, material.Sid, &CraftingDataItem::OutMaterialId) > 0;
        EXPECT_FALSE(isMade && material.Update.empty()) << "material " << material.Sid;
    }
}

}  // namespace
