#pragma once
#include "gamedata/offers/reward_models.h"
#include "progression/time_windows/interval_state_data.h"

/// The player's progress on one timed gift.
class PopupWindowSaveData : public IntervalDrivenSaveData {
public:
    bool IsRewardCollected() const { return _isRewardCollected; }
    void SetRewardCollected(bool value) { Change(_isRewardCollected, value); }
    static void Describe(Fields<PopupWindowSaveData>& f);

private:
    bool _isRewardCollected = false;
};

/// A gift that is ready `Duration` seconds after its start, and waits until it is collected.
class RewardOnTimerState final : public IntervalStateOf<PopupWindowItem, PopupWindowSaveData> {
public:
    using IntervalStateOf::IntervalStateOf;

    std::int64_t EndTime() const { return StartTime() + OriginData.Duration; }
    /// True while a gift of the current world counts down or waits to be collected. Also works in a friend's world.
    bool HasBegun() const;
    /// Pays the gift, once.
    void CollectReward();
    /// Works out the gift's state. The gift stays `Current` after its time is over, until it is collected.
    void SetState() override;
};
