/*
 * Runs the earning cycle of buildings and the ways they pay. Start waits for the seconds that
 * Period gives, ImmediatelyCompleteProcess marks the income as ready, and GiveReady calls Pay and
 * then Start again. A Period without a value ends the cycle. Across an interruption the record
 * keeps the seconds already worked, which Reset stores and the next Start uses up.
 */
#include "units/activities/income_activity.h"

#include <algorithm>

#include "economy/events/event_records.h"
#include "economy/events/event_rules.h"
#include "economy/stock/stock_manager.h"
#include "gamedata/units/facility_kinds.h"
#include "gamedata/units/levelled_kinds.h"
#include "server/time/unix_time.h"
#include "units/unit_base.h"

namespace {
/// Tells which building has paid an income, for goals that name the building.
struct ReadyGoldenEventData final : TargetEventData {
    ReadyGoldenEventData(int unitSid, int target, int amount)
        : TargetEventData(EventType::ReadyGolden, target, amount, 0), UnitSid(unitSid) {}
    int UnitSid;

protected:
    EventFacts Facts() const override {
        EventFacts facts = TargetEventData::Facts();
        facts.UnitSid = UnitSid;
        return facts;
    }
};
}  // namespace

void IncomeActivity::Start() {
    const std::optional<int> period = Period();
    // Takes off the time worked before an interruption: with a period of 600 and 450 worked, 150
    // seconds remain. The period may have become shorter in the meantime, hence the lower limit of
    // 0.
    if (period) RunFor(std::max(0, *period - _unit.UnitData.WorkedTime()));
    _unit.UnitData.SetWorkedTime(0);
    SetState(period ? ActionState::Crafting : ActionState::SimpleStage);
    const bool showsWork = period && _unit.Class() != UnitClass::LivingUnit;
    _unit.SetAnimation(showsWork ? Animation().Craft : Animation().Infinity);
}

void IncomeActivity::ImmediatelyCompleteProcess() {
    // Uses the base class's Reset, since the one here would store an overdue period as worked
    // time, and the next period would then last 0 seconds.
    TimedActivity::Reset();
    SetState(ActionState::ReadyCraft);
}

void IncomeActivity::Reset() {
    UnitData& record = _unit.UnitData;
    if (State() == ActionState::Crafting && record.CraftingTime() != 0) {
        const std::int64_t left = record.CraftingTime() - UnixTime::NowTime();
        const std::int64_t period = Period().value_or(0);
        // With a period of 600 and 150 seconds left, stores 450. An overdue deadline makes the
        // rest negative, and the result is capped at 600.
        record.SetWorkedTime(int(std::clamp<std::int64_t>(period - left, 0, period)));
    }
    TimedActivity::Reset();
}

void IncomeActivity::GiveReady() {
    // Pays first, because a booker's Pay raises the count by which Period tells Start whether
    // another income follows.
    Pay();
    Start();
}

void IncomeActivity::Restore() {
    if (IsBeingUpgraded()) return;
    if (State() == ActionState::ReadyCraft) return ImmediatelyCompleteProcess();
    if (State() != ActionState::Crafting || _unit.UnitData.CraftingTime() == 0) return Start();
    IsDue() ? ImmediatelyCompleteProcess() : Wait();
}

void IncomeActivity::PayGolden(const std::vector<ScriptableIntInt>& income, EventType reason) const {
    Give(income, {.EventType = reason, .Target = _unit.UnitData.SId(), .UnitLevel = _unit.UnitData.Level()});
    for (const auto& [sid, amount] : income) Publish(ReadyGoldenEventData(_unit.UnitData.SId(), sid, amount));
}

// ---- dwellings

std::optional<int> LivingCraftingActivity::Period() const {
    if (_unit.UnitData.Level() == 0) return {};
    const auto* level = _unit.UnitAdminData->Level<LivingLevelItem>(0);
    return level ? level->Duration : 0;
}

void LivingCraftingActivity::Pay() {
    const auto* level = _unit.UnitAdminData->Level<LivingLevelItem>(0);
    const int coins = _unit.UnitAdminData->AdminDataByCast<LivingAdminItem>()->Coins;
    const int amount = level ? level->CoinAmount : 0;
    Give({{coins, amount}},
         {.EventType = EventType::ReadyHut, .Target = _unit.UnitData.SId(), .UnitLevel = _unit.UnitData.Level()});
    Publish(ReadyHutEventData(_unit, coins, amount));
}

// ---- shops

std::optional<int> GoldenCraftingActivity::Period() const {
    const auto* level = _unit.UnitAdminData->Level<GoldenLevelItem>(0);
    if (!level || level->Duration == 0) return {};
    return level->Duration;
}

void GoldenCraftingActivity::Pay() {
    const auto* level = _unit.UnitAdminData->Level<GoldenLevelItem>(0);
    if (!level) return;
    std::vector<ScriptableIntInt> income;
    // Takes the calculated income once, so that the stock and the events get the same amounts.
    for (const auto& [sid, amount] : level->CalculatedIncome()) income.push_back({sid, amount});
    PayGolden(income, EventType::ReadyGolden);
}

// ---- bookers

std::optional<int> BookerHouseActivity::Period() const {
    const auto& house = *_unit.UnitAdminData->AdminDataByCast<BookerHouseAdminItem>();
    if (_unit.UnitData.Capacity() >= house.NumberOfReward) return {};
    return house.Time;
}

void BookerHouseActivity::Pay() {
    _unit.UnitData.SetCapacity(_unit.UnitData.Capacity() + 1);
    PayGolden(_unit.UnitAdminData->AdminDataByCast<BookerHouseAdminItem>()->Reward, EventType::ReadyCraft);
    // With NumberOfReward at 3, the third payment raises the count to 3, and Period no longer has
    // a value.
    if (!Period()) StockManager::Capacity().AddCapacity(_unit, NewCapacity::Loaded);
}
