/*
 * Opens the reward box only if there are params and a start bonus to give; otherwise it logs an
 * error and cleans up. `Initialize` prepares the panel, and the first `Show` plays it.
 */
#include "ui/progression/bonuses/reward_duplicate_window.h"

#include <utility>

#include "engine/core/log.h"
#include "progression/daily_reward_manager.h"
#include "ui/progression/bonuses/reward_fx_box.h"

void RewardDuplicateWindow::Initialize(Params* params) {
    _isWaitingToPlay = params && DailyRewardManager::GetStartBonusReward();
    if (_isWaitingToPlay) return _panel->Initialize(*params);
    Log::Error("RewardDuplicateWindow: opened without a reward");
    CleanUp();
}

void RewardDuplicateWindow::Show() {
    // Reads and clears the flag in one step, so a later `Show` does not replay the arrival.
    if (std::exchange(_isWaitingToPlay, false)) _panel->Play();
}

void RewardDuplicateWindow::OnCleanUp() {
    _panel->CleanUp();
}

void RewardDuplicateWindow::Describe(Fields<RewardDuplicateWindow>& f) {
    f.Base<IWindow>();
    f("panel", &RewardDuplicateWindow::_panel);
}
