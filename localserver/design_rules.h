#pragma once
#include <string>
#include <vector>

#include "engine/core/json.h"

/// What the game server decides by the game's design data: groups of A/B tests, and the VIP status.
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

    /// From the texts of the two models that the content's build has made. Throws at broken ones.
    static DesignRules Read(const std::string& abTestModel, const std::string& bankDataModel);

    /// The answer to "abtest/selectGroup": a group for each known test, always the same for one player.
    std::string SelectGroups(const std::string& player, const std::string& request) const;
    /// Gives the player's VIP record the status that his spent bucks have earned. False when it has it already.
    bool RaiseVipStatus(Json& record) const;
};
