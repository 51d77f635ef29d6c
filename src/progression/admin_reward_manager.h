#pragma once
#include <vector>

#include "foundation/lifecycle/manager.h"
#include "gamedata/pairs.h"
#include "save/savable.h"
#include "save/sync/save_merge_service.h"

/// Presents from the game's makers that the player has not been told of yet, by world.
class AdminRewardSaveData final : public SaveRecord<AdminRewardSaveData> {
public:
    struct RewardData {
        WorldName worldName{};
        std::vector<ScriptableIntInt> rewards;  // sids and amounts
        static void Describe(Fields<RewardData>& f) {
            f("worldName", &RewardData::worldName);
            f("rewards", &RewardData::rewards);
        }
    };
    const std::vector<RewardData>& RewardsData() const { return _rewardsData; }
    void Add(WorldName world, const std::vector<ScriptableIntInt>& rewards);
    std::vector<ScriptableIntInt> Take(WorldName world);

    std::string GetSaveKey() const override { return SaveKeys::User("AdminRewardManager"); }
    static void Describe(Fields<AdminRewardSaveData>& f) { f("RewardsData", &AdminRewardSaveData::_rewardsData); }

private:
    std::vector<RewardData> _rewardsData;
};

/// Tells the player of a present from the game's makers. The present is in the save already.
class AdminRewardManager final : public SingleSavableRepresentative<AdminRewardManager, AdminRewardSaveData>,
                                 public IManager {
public:
    static void AddDataFoReward(const std::vector<MergedData>& data);
    /// Tells the player of the presents that wait in the current world, of each only once.
    static void GetRewardForCurrentWorld();

    Routine Load(GameState state) override;
};
