/*
 * Works out the state of one time window and keeps a timer for its next change. `SetState` checks
 * the clock, the world and the player's level; `Assign` stores the result, renews the timer and
 * raises `StateChanged`, and the timer later calls `SetState` again. A start stored for the player
 * takes precedence over that of the design data, which is why `StartAt` writes to the record
 * before it calls `SetState`.
 */
#include "progression/time_windows/interval_state_data.h"

#include <algorithm>
#include <utility>

#include "economy/account/user_manager.h"
#include "economy/events/event_listener.h"
#include "server/time/timer.h"
#include "server/time/unix_time.h"
#include "ui/framework/windows/shows_world.h"
#include "world/world_manager.h"

namespace {

// The end is exclusive: a start at 100 with a duration of 50 is current from 100 to 149. A
// duration of 0 has no end.
bool IsCurrentByTime(std::int64_t startTime, int duration) {
    const std::int64_t now = UnixTime::NowTime();
    return startTime <= now && (duration == 0 || now < startTime + duration);
}

}  // namespace

// An exception beats a listing in `Worlds`, and an empty `Worlds` admits all worlds that are not
// excepted.
bool IntervalStateData::RunsInThisWorld(const StartParamsData& params) {
    const WorldName world = WorldManager::CurrentWorldName();
    if (std::ranges::count(params.WorldException, int(world)) > 0) return false;
    return params.Worlds.empty() || std::ranges::count(params.Worlds, world) > 0;
}

bool IntervalStateData::IsPassedByTime(std::int64_t startTime, int duration) {
    return startTime != 0 && duration != 0 && startTime + duration < UnixTime::NowTime();
}

std::int64_t IntervalStateData::StartTime() const {
    return BaseSaveData.StartTime() != 0 ? BaseSaveData.StartTime() : BaseOriginData.StartParams.StartTime;
}

void IntervalStateData::SetState() {
    if (UnixTime::NowTime() < StartTime()) return Assign(IntervalState::Future);
    if (IsCurrent()) {
        // An open window without any start time gets the present one stored, which also reports
        // the change through `ValueChange`.
        if (StartTime() == 0) BaseSaveData.SetStartTime(UnixTime::NowTime());
        return Assign(IntervalState::Current);
    }
    const bool canStart = BaseSaveData.StartTime() == 0 && BaseOriginData.StartParams.EventParams.IsAvailableEvents();
    Assign(canStart ? IntervalState::Event : IntervalState::Done);
}

void IntervalStateData::CloseIfUnfit() {
    if (_state == IntervalState::Current && !IsCurrent()) SetState();
}

bool IntervalStateData::IsCurrent() const {
    return RunsInThisWorld(BaseOriginData.StartParams) && IsCurrentByTime(StartTime(), BaseOriginData.Duration) &&
           MinLevelCondition();
}

bool IntervalStateData::MinLevelCondition() const {
    constexpr int FirstLevel = 6;
    return BaseOriginData.StartParams.EventParams.EventType != EventType::None ||
           UserManager::UserLevel() >= FirstLevel;
}

void IntervalStateData::OnLevelUp() {
    if (_state == IntervalState::Done && IsCurrent()) SetState();
}

void IntervalStateData::CheckAutoComplete() {
    const EventParams& goal = BaseOriginData.StartParams.EventParams;
    // Never lowers the stored progress: the city may not show yet, or not any more, what the player has done.
    const int done = BaseSaveData.CurrentAmount();
    BaseSaveData.SetCurrentAmount(std::max(done, EventListener::GetAutoCompletePoints(goal, done)));
    if (BaseSaveData.StartTime() != 0) return;
    // With 5 required and 2 stored, 5 points found in the city start the window; with 4 stored, 1
    // point leaves it at 4 and waiting.
    if (goal.Required != 0 && BaseSaveData.CurrentAmount() < goal.Required) return;
    StartAt(UnixTime::NowTime());
}

void IntervalStateData::StartAt(std::int64_t time) {
    BaseSaveData.SetStartTime(time);
    SetState();
}

void IntervalStateData::Assign(IntervalState state) {
    // `_state` begins as `Current`, so a first result of `Current` is not taken for a change here.
    if (std::exchange(_state, state) != state) WorldChanged(Shown::Offers);
    RefreshTimer();
    StateChanged.Raise(state);
}

void IntervalStateData::RefreshTimer() {
    RemoveTimer();
    const bool hasEnd = _state == IntervalState::Current && BaseOriginData.Duration != 0 && StartTime() != 0;
    if (!hasEnd && _state != IntervalState::Future) return;
    // Seconds to the end of an open window or to the start of a future one. At 120, a window open
    // since 100 for 50 has 30 left, and a future start at 160 is 40 away.
    const std::int64_t left = StartTime() + (hasEnd ? BaseOriginData.Duration : 0) - UnixTime::NowTime();
    if (left <= 0) return;  // the feature keeps the window open beyond its time
    const auto setState = [this] { SetState(); };
    Timer::StartTimer(this, setState, float(left), 0);
    _hasTimer = true;
}

void IntervalStateData::RemoveTimer() {
    if (std::exchange(_hasTimer, false)) Timer::RemoveCallbacks(this);
}
