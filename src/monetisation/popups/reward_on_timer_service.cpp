/*
 * Selects the timed gifts of the current world and reports their remaining seconds on every timer
 * tick. The ticks are tied to the base service's own subscription, so both start and end together.
 */
#include "monetisation/popups/reward_on_timer_service.h"

#include "server/time/timer.h"
#include "server/time/unix_time.h"
#include "world/world_manager.h"

std::vector<RewardOnTimerState*> RewardOnTimerService::CurrentStates() const {
    return Where([](const RewardOnTimerState& gift) {
        return gift.State() == IntervalState::Current && gift.OriginData.World == WorldManager::CurrentWorldName();
    });
}

void RewardOnTimerService::ActivateAllStates() {
    constexpr int Minute = 60;
    // A gift of 3600 seconds gets a start 3540 seconds ago, which leaves 60. One of 30 seconds
    // starts now, since the start must not lie in the future.
    for (RewardOnTimerState& gift : States())
        if (gift.State() != IntervalState::Current)
            gift.StartAt(UnixTime::NowTime() - std::max(gift.OriginData.Duration - Minute, 0));
}

void RewardOnTimerService::Subscribe() {
    IntervalService::Subscribe();
    Timer::OnTick().Subscribe(this, [this] { OnTimerUpdate(); });
}

void RewardOnTimerService::UnSubscribe() {
    IntervalService::UnSubscribe();
    Timer::OnTick().Unsubscribe(this);
}

void RewardOnTimerService::OnTimerUpdate() const {
    for (const RewardOnTimerState& gift : States()) {
        if (!TimeBonusCountdown || gift.SaveData.IsRewardCollected()) continue;
        // A start at 1000 with a duration of 300 leaves 60 at time 1240. At 1400 the difference is
        // -100 and is reported as 0.
        const std::int64_t left = gift.SaveData.StartTime() + gift.OriginData.Duration - UnixTime::NowTime();
        TimeBonusCountdown(int(std::max<std::int64_t>(left, 0)));
    }
}
