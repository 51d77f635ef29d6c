#include "monetisation/popups/reward_on_timer_state.h"

#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "economy/stock/stock_manager.h"

void PopupWindowSaveData::Describe(Fields<PopupWindowSaveData>& f) {
    f.Base<IntervalDrivenSaveData>();
    f("IsRewardCollected", &PopupWindowSaveData::_isRewardCollected);
}

void RewardOnTimerState::CollectReward() {
    if (SaveData.IsRewardCollected()) return;
    SaveData.SetRewardCollected(true);
    SetState();
    StockManager::Transaction().Add(
        {.Materials = OriginData.Reward,
         .IsUnlimited = true,
         .TransactionContext = {{.EventType = EventType::GetRewardOnTimer, .Target = OriginData.Id}}});
    EventListener::OnDataUpdate(RewardOnTimerEventData(RewardOnTimerEventData::ActionType::Get));
}
