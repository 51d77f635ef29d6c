#pragma once
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

struct InfrastructureRequirement;

/// Finds the building, window or place where the player can get a thing or do a task.
// TODO: search: find the source of a thing and lead the player there.
class SearchSystem final : public Representative<SearchSystem>, public IManager {
public:
    /// Shows where a material is to be had.
    static void SearchByPurchasing(int materialSid);
    /// Leads to a building that could meet the requirement.
    static void SearchByInfrastructureRequirement(const InfrastructureRequirement& requirement);

    Routine Load(GameState) override {
        Initialize(this);
        co_return;
    }
};
