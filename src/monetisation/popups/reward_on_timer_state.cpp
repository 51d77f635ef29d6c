/*
 * Moves a timed gift from its start to its payment. The base class works out the state from the
 * time, and this code bends the result so that only collecting ends a gift. Appearing and
 * collecting are both announced as events.
 */
#include "monetisation/popups/reward_on_timer_state.h"

#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "economy/stock/stock_manager.h"
#include "foundation/lifecycle/play_state.h"
#include "server/time/unix_time.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/main_interface_window.h"
#include "world/world_manager.h"

void PopupWindowSaveData::Describe(Fields<PopupWindowSaveData>& f) {
    f.Base<IntervalDrivenSaveData>();
    f("IsRewardCollected", &PopupWindowSaveData::_isRewardCollected);
}

// Reads the saved start and flag instead of `State()`, so the answer does not depend on an earlier
// `SetState`.
bool RewardOnTimerState::HasBegun() const {
    return !SaveData.IsRewardCollected() && StartTime() != 0 && StartTime() <= UnixTime::NowTime() &&
           OriginData.World == WorldManager::CurrentWorldName();
}

void RewardOnTimerState::SetState() {
    if (SaveData.IsRewardCollected()) return Assign(IntervalState::Done);
    const bool wasCurrent = State() == IntervalState::Current;
    IntervalStateOf::SetState();
    // The base class calls a gift done when its time is over, but here that means it is ready and
    // waits.
    if (State() == IntervalState::Done) Assign(IntervalState::Current);
    // Goes on only when the gift has just become current, so that repeated calls do not announce
    // it again.
    if (wasCurrent || State() != IntervalState::Current) return;

    EventListener::OnDataUpdate(RewardOnTimerEventData(RewardOnTimerEventData::ActionType::Appear));
    if (auto* screen = WindowManager::Get<MainInterfaceWindow>(); screen && PlayState::IsWorldLoaded())
        screen->Reinitialize();
}

void RewardOnTimerState::CollectReward() {
    if (SaveData.IsRewardCollected()) return;
    // Set before the payment, so that a second call during the transaction or its events returns
    // at once.
    SaveData.SetRewardCollected(true);
    SetState();
    StockManager::Transaction().Add(
        {.Materials = OriginData.Reward,
         .IsUnlimited = true,
         .TransactionContext = {{.EventType = EventType::GetRewardOnTimer, .Target = OriginData.Id}}});
    EventListener::OnDataUpdate(RewardOnTimerEventData(RewardOnTimerEventData::ActionType::Get));
}
