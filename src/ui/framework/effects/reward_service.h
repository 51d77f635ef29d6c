#pragma once
#include <vector>

#include "economy/transactions/reward_visualization_params.h"
#include "gamedata/pairs.h"

/// Shows what comes into the stock and what leaves it. Icons do not fly yet: they arrive at once.
// TODO: flying rewards: icons fly to their counters, and expenses rise as texts.
class RewardService {
public:
    /// Losses are negative.
    void Visualize(const std::vector<ScriptableIntInt>& materials, const RewardVisualizationParams& params);
};
