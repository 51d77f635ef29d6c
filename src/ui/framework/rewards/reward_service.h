#pragma once
#include <map>
#include <string>
#include <vector>

#include "economy/transactions/reward_visualization_params.h"
#include "engine/scene/routine.h"
#include "gamedata/pairs.h"

/// Shows in the city what enters and leaves the stock: icons that fly to their counters, rising texts and a sound. The
/// stock manager owns this service, and transactions call it.
class RewardService : public Watched {
public:
    /// Fills the pool of icons and texts when the running load ends.
    void Initialize();

    /// Shows the gains and losses of a transaction; losses are negative.
    void Visualize(const std::vector<ScriptableIntInt>& materials, const RewardVisualizationParams& params);
    /// Lets words rise from a place in the city at once, with the icon of the material `sid`, or none for 0.
    static void PlacePopUpTextOnPos(int sid, const std::string& message, Vec2 pos);

    /// Splits an amount into piles, as into coins and notes: one icon flies for each pile.
    static std::vector<int> GetNominalsList(int amount);

private:
    static Routine FlyRewardToMainUiProcess(int sid, int amount, Vec2 pos);
    static Routine PopUpProcess(Ref<RewardService> self, std::vector<ScriptableIntInt> materials,
                                RewardVisualizationParams params);
    static void SfxOnIncome(int sid);

    std::map<int, int> _currentPopUps;  // the line of the next text over each building, whose texts wait for each other
};
