/*
 * Keeps the deadline of a unit's craft or upgrade in the unit's record and checks it against the
 * clock. Starting writes the deadline and subscribes; each tick then compares it with the current
 * time, and `OnDeadline` runs on the ticks from then on until `Stop` or `Reset` ends the
 * subscription. Since the record holds the deadline, a restored activity needs only `Wait` to go
 * on.
 */
#include "units/activities/timed_activity.h"

#include <utility>

#include "economy/events/event_listener.h"
#include "economy/stock/stock_manager.h"
#include "foundation/lookups/design_data.h"
#include "gamedata/presentation/composition_data_model.h"
#include "server/time/timer.h"
#include "server/time/unix_time.h"
#include "units/actions/unit_action_base.h"
#include "units/unit_base.h"

bool TimedActivity::IsValid() const {
    return StockManager::Check().IsEnough(GetRequirements());
}

// ---- time

void TimedActivity::RunFor(int seconds) {
    SetDeadline(UnixTime::NowTime() + seconds);
    Wait();
}

void TimedActivity::Wait() {
    // An activity that already waits keeps its subscription: `RunFor` then only moves the
    // deadline, which `IsDue` reads afresh on each tick.
    if (_tick) return;
    _tick = Timer::OnTick().Subscribe(this, [this] {
        // Checks `_tick` again, since a tick of the clock also reaches activities that were stopped during it.
        if (_tick && IsDue()) OnDeadline();
    });
}

bool TimedActivity::IsDue() const {
    const UnitData& record = _unit.UnitData;
    return UnixTime::NowTime() >= (_deadline == Deadline::UpgradeTime ? record.UpgradeTime() : record.CraftingTime());
}

void TimedActivity::Stop() {
    // Clears `_tick` before the call, so that the check in the tick's callback fails from here on
    // and `Wait` can subscribe again.
    if (_tick) Timer::OnTick().Unsubscribe(std::exchange(_tick, 0));
}

void TimedActivity::Reset() {
    TimedActivity::Stop();
    // A deadline of 0 lies in the past, so `IsDue` holds until `RunFor` sets a new one.
    SetDeadline(0);
}

void TimedActivity::SetDeadline(std::int64_t time) {
    _deadline == Deadline::UpgradeTime ? _unit.UnitData.SetUpgradeTime(time) : _unit.UnitData.SetCraftingTime(time);
}

// ---- the unit

ActionState TimedActivity::State() const {
    return _unit.UnitData.ActionState();
}

void TimedActivity::SetState(ActionState state) {
    // Sets a bridge's state in its record, since a bridge has no tap action that could do it.
    _unit.UnitAction ? _unit.UnitAction->SetActionState(state) : _unit.UnitData.SetActionState(state);
}

bool TimedActivity::IsBeingUpgraded() const {
    return State() == ActionState::Upgrade || State() == ActionState::ReadyUpgrade;
}

// At level 0, offset 0 leads to no level and gives the empty value, which is static because
// callers get a reference. At the last level, offset 1 gives that same level's names.
const UnitAnimation& TimedActivity::Animation(int levelOffset) const {
    static const UnitAnimation none;
    const UnitLevelItem* level = _unit.UnitAdminData->Level(levelOffset);
    return level ? level->Animation : none;
}

std::span<const ElementData> TimedActivity::ElementsOf(const std::string& compositionName) {
    const auto* model = PointerHelper::LoadModel<CompositionDataModel>();
    const CompositionData* composition = model ? model->GetData(compositionName) : nullptr;
    return composition ? std::span(composition->Elements) : std::span<const ElementData>();
}

void TimedActivity::Publish(EventData&& event) const {
    event.RewardVisualizationParams = _unit.RewardParams();
    EventListener::OnDataUpdate(event);
}

void TimedActivity::Give(std::vector<ScriptableIntInt> materials, TransactionContext context) const {
    StockManager::Transaction().Add({.Materials = std::move(materials),
                                     .IsUnlimited = true,
                                     .RewardParams = _unit.RewardParams(),
                                     .TransactionContext = std::move(context)});
}
