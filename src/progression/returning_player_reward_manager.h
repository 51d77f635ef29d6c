#pragma once
#include <cstdint>

#include "foundation/lifecycle/manager.h"
#include "save/savable.h"

class ReturningPlayerRewardSaveData final : public SaveRecord<ReturningPlayerRewardSaveData> {
public:
    int ReceivedRewards = 0;
    std::int64_t LastLoadTime = 0;  // when the game was last started, in Unix seconds

    using SaveRecord::SetDirty;
    std::string GetSaveKey() const override { return SaveKeys::User("ReturningPlayerRewardManager"); }
    static void Describe(Fields<ReturningPlayerRewardSaveData>& f);
};

/// Welcomes a player with a gift after a long absence, a few times in the life of the save.
class ReturningPlayerRewardManager final
    : public SingleSavableRepresentative<ReturningPlayerRewardManager, ReturningPlayerRewardSaveData>,
      public IManager {
public:
    static constexpr int MaxReturningPlayerRewards = 3;

    Routine Load(GameState state) override;

private:
    void CheckReturningPlayerReward();
};
