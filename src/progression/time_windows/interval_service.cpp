/*
 * Drives the time windows of one family from load to clean-up. States come in through `Add`;
 * `Subscribe` then listens to game events and to the loading of the world, at which earlier
 * progress is credited and windows held back for lack of room are tried again. `HandleEvent`
 * writes progress and start times to the saved records, then has the state work itself out anew.
 */
#include "progression/time_windows/interval_service.h"

#include <algorithm>

#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "foundation/lifecycle/play_state.h"
#include "server/time/unix_time.h"

// Judges by the start time in the design data, not the player's own, so a window without a fixed
// start is never dropped. One that events can start is kept unless `DropsAllThatPassed` is set.
bool IIntervalDrivenService::IsDropped(const IntervalDrivenData& item) const {
    return !_options.KeepsAllThatPassed &&
           IntervalStateData::IsPassedByTime(item.StartParams.StartTime, item.Duration) &&
           (_options.DropsAllThatPassed || !item.StartParams.EventParams.IsAvailableEvents());
}

void IIntervalDrivenService::Add(std::unique_ptr<IntervalStateData> state) {
    state->SetState();
    _states.push_back(std::move(state));
}

void IIntervalDrivenService::Subscribe() {
    _events = EventListener::DataUpdate().Subscribe(this, [this](const EventData& event) { HandleEvent(event); });
    _afterLoad = PlayState::OnWorldLoaded().Subscribe(this, [this] {
        if (_options.CreditsProgress)
            for (const auto& state : _states) state->CheckAutoComplete();
        PlayState::WhenWorldLoaded(this, [this] { BeginWaiting(); });  // or nobody would hear of the windows' start
    });
}

void IIntervalDrivenService::BeginWaiting() {
    for (const auto& state : _states)
        if (IsWaitingForRoom(*state) && HasRoomFor(*state)) state->StartAt(UnixTime::NowTime());
}

void IIntervalDrivenService::UnSubscribe() {
    EventListener::DataUpdate().Unsubscribe(_events);
    PlayState::OnWorldLoaded().Unsubscribe(_afterLoad);
}

void IIntervalDrivenService::CleanUp() {
    UnSubscribe();
    // The timers' callbacks hold plain pointers to the states, so they have to go before the
    // states do.
    for (const auto& state : _states) state->RemoveTimer();
    _states.clear();
}

void IIntervalDrivenService::HandleEvent(const EventData& event) {
    for (const auto& state : _states) {
        // Comes before the filter below, since a new level concerns windows that are `Done`.
        if (event.Event == EventType::LevelUp) state->OnLevelUp();
        if (state->State() != IntervalState::Future && state->State() != IntervalState::Event) continue;
        const EventParams& goal = state->BaseOriginData.StartParams.EventParams;
        if (goal.EventType != event.Event || !event.IsValid(goal)) continue;

        IntervalDrivenSaveData& save = state->BaseSaveData;
        // Progress is frozen while a window waits for room: at 3 of exactly 3, a further count
        // could overshoot, and the `equal` condition would no longer hold.
        if (!IsWaitingForRoom(*state)) save.SetCurrentAmount(event.Complete(goal, save.CurrentAmount()));
        if (CalculateIntervalStartCondition(save, goal) && HasRoomFor(*state)) save.SetStartTime(UnixTime::NowTime());
        if (const auto cause = event.StartParams(goal)) state->SetStartEventParams(*cause);
        state->SetState();
    }
}

bool IIntervalDrivenService::IsWaitingForRoom(const IntervalStateData& state) const {
    // Without the check for progress, a goal with `Required` 0 would count as reached before any
    // event came.
    return state.State() == IntervalState::Event && state.BaseSaveData.CurrentAmount() != 0 &&
           CalculateIntervalStartCondition(state.BaseSaveData, state.BaseOriginData.StartParams.EventParams);
}

bool IIntervalDrivenService::CalculateIntervalStartCondition(const IntervalDrivenSaveData& saveData,
                                                             const EventParams& eventParams) const {
    if (saveData.StartTime() != 0) return false;
    if (eventParams.Required == 0) return true;
    // A goal to have less than some amount in the stock needs no case of its own: the removal that takes the stock
    // below the limit counts as the whole amount.
    return eventParams.Function == CountingFunction::equal ? saveData.CurrentAmount() == eventParams.Required
                                                           : saveData.CurrentAmount() >= eventParams.Required;
}
