#pragma once
#include "monetisation/popups/facebook_window_service.h"
#include "monetisation/popups/reward_on_timer_service.h"
#include "progression/time_windows/interval_driven_manager.h"

class PopupWindowUserSave final : public SaveRecord<PopupWindowUserSave> {
public:
    std::vector<PopupWindowSaveData> Data;

    /// The key under which this record is saved: the name of its own class, where other records have their manager's.
    std::string GetSaveKey() const override { return SaveKeys::User("PopupWindowUserSave"); }
    static void Describe(Fields<PopupWindowUserSave>& f);
};

/// Keeps the times of the small pop-ups: timed gifts, and the invitation to the social network.
class PopupWindowManager final : public IntervalDrivenManager<PopupWindowManager, PopupWindowUserSave> {
public:
    static RewardOnTimerService& RewardOnTimer() { return Instance()->_rewardOnTimer; }
    static const FacebookWindowService& FacebookWindow() { return Instance()->_facebookWindow; }

    Routine Load(GameState state) override;

private:
    RewardOnTimerService _rewardOnTimer;
    FacebookWindowService _facebookWindow;
};
