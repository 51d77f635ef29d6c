#pragma once
#include <string>
#include <vector>

#include "engine/core/json.h"

/// What the game server decides by the game's design data: the players' groups in A/B tests, and their VIP status.
struct DesignRules {
    struct AbTest {
        int Id = 0;
        std::vector<std::string> Groups;
    };
    struct VipStage {
        int Status = 0, Bucks = 0;
    };
    std::vector<AbTest> AbTests;
    std::vector<VipStage> VipStages;

    /// Reads the rules from two texts of design data, as the content build made them. Throws when one is broken.
    static DesignRules Read(const std::string& abTestModel, const std::string& bankDataModel);

    /// Answers "abtest/selectGroup" with a group for each known test, always the same for one player.
    std::string SelectGroups(const std::string& player, const std::string& request) const;
    /// Raises the VIP status in a player's record to what their spent bucks have earned. False when nothing changes.
    bool RaiseVipStatus(Json& record) const;
};
