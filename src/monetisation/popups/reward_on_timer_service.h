#pragma once
#include <functional>
#include <vector>

#include "monetisation/popups/reward_on_timer_state.h"
#include "progression/time_windows/interval_service.h"

/// Keeps the gifts that become ready some time after their start.
class RewardOnTimerService final : public IntervalService<RewardOnTimerState> {
public:
    RewardOnTimerService() : IntervalService({.KeepsRecordsOfDropped = true}) {}

    /// The timed gifts of this world that count down, or wait to be collected.
    std::vector<RewardOnTimerState*> CurrentStates() const;
    /// Called every second for each timed gift that is not collected, with the seconds until it is ready.
    std::function<void(int)> TimeBonusCountdown;

    /// For developers: starts the timed gifts that do not run yet, to be ready in a minute.
    void ActivateAllStates();

private:
    bool Belongs(const PopupWindowItem& item) const override { return item.Type == WindowType::RewardOnTime; }
    void Subscribe() override;
    void UnSubscribe() override;
    void OnTimerUpdate() const;
};
