#pragma once
#include <functional>
#include <vector>

#include "monetisation/popups/reward_on_timer_state.h"
#include "progression/time_windows/interval_service.h"

/// Keeps the gifts that become ready after a time.
class RewardOnTimerService final : public IntervalService<RewardOnTimerState> {
public:
    RewardOnTimerService() : IntervalService({.KeepsRecordsOfDropped = true}) {}

    /// Those of this world that count down, or wait to be collected.
    std::vector<RewardOnTimerState*> CurrentStates() const;
    /// Hears every second, for each gift that is not collected, how many seconds it still takes.
    std::function<void(int)> TimeBonusCountdown;

    /// For developers: those that have not begun are ready in a minute.
    void ActivateAllStates();

private:
    bool Belongs(const PopupWindowItem& item) const override { return item.Type == WindowType::RewardOnTime; }
    void Subscribe() override;
    void UnSubscribe() override;
    void OnTimerUpdate() const;
};
