/*
 * Lets scripts start, finish and query the work of buildings through named operations. A handler
 * that takes an ID first finds its unit with UnitOnMap, then works through the unit's own
 * activities, so that starting a job goes by TechnoManager. Upgrading, crafting and finishing
 * throw an error with the reason when they cannot be carried out. The questions only read, and
 * give their answer as JSON.
 */
#include "activities/activities_start.h"

#include <nlohmann/json.hpp>

#include "economy/stock/stock_manager.h"
#include "engine/app/operations.h"
#include "server/time/unix_time.h"
#include "units/actions/unit_action_base.h"
#include "units/activities/swap_house_crafting_activity.h"
#include "units/activities/upgrade_activity.h"
#include "units/bubbles/unit_notification_component.h"
#include "units/unit_base.h"
#include "units/units_start.h"
#include "units/workers/techno_manager.h"

namespace {

// ---- what the buildings' windows offer

void Upgrade(const Words& words) {
    UnitBase& unit = UnitOnMap(words.Int(0));
    // The second word is tested only for presence, so whatever stands there asks for the special
    // price. A zone's flag is assigned on every call, so a plain upgrade clears what an earlier
    // special one has set.
    const bool isImmediate = words.Has(1);
    if (auto* zone = dynamic_cast<ZoneUpgradeActivity*>(unit.UpgradeActivity.get()))
        zone->IsImmediate = isImmediate;
    else if (isImmediate)
        throw std::runtime_error("only zones have a special price");
    if (!unit.UpgradeActivity || !TechnoManager::TryStartJob(unit, *unit.UpgradeActivity, isImmediate))
        throw std::runtime_error("it cannot be upgraded now");
}

void Craft(const Words& words) {
    UnitBase& unit = UnitOnMap(words.Int(0));
    const bool hasRecipes = unit.Class() == UnitClass::BuildingUnit || unit.Class() == UnitClass::FieldUnit;
    if (!hasRecipes || !unit.CraftingActivity || !unit.IsSimpleStage()) throw std::runtime_error("it cannot craft now");
    // The recipe is set before the job is tried, and goes to 0 on a refusal, so that the unit
    // keeps no recipe that never started.
    unit.UnitData.SetFormulaId(words.Int(1));
    if (TechnoManager::TryStartJob(unit, *unit.CraftingActivity, false)) return;
    unit.UnitData.SetFormulaId(0);
    throw std::runtime_error("something is missing");
}

/// Ends at once what a building is doing, as speeding it up does; a barter market makes its exchange.
void Finish(const Words& words) {
    UnitBase& unit = UnitOnMap(words.Int(0));
    IActivity* running = unit.IsUpgrade() ? unit.UpgradeActivity.get() : unit.CraftingActivity.get();
    if (!unit.IsProcess() || !running) throw std::runtime_error("nothing runs there");
    running->ImmediatelyCompleteProcess();
}

// ---- questions

Json Process(const Words& words) {
    constexpr const char* States[] = {"SimpleStage", "Upgrade", "ReadyUpgrade", "Crafting", "ReadyCraft"};
    const UnitBase& unit = UnitOnMap(words.Int(0));
    const UnitData& record = unit.UnitData;
    // The number is an index into the names above, so their order matters: 3 gives "Crafting",
    // while 5 or more, or a negative number made huge by the cast, gives "unknown".
    const auto state = std::size_t(record.ActionState());
    Json answer{{"state", state < std::size(States) ? States[state] : "unknown"}, {"level", record.Level()}};
    if (unit.IsProcess())
        answer["left"] =
            UnixTime::GetRemainingTimeProcess(unit.IsUpgrade() ? record.UpgradeTime() : record.CraftingTime());
    const auto* house = dynamic_cast<const SwapHouseCraftingActivity*>(unit.CraftingActivity.get());
    // The offer lists the resource given, its amount, the resource got and its amount. The key is
    // absent when there is no current swap.
    if (const SwapItem* offer = house ? house->CurrentSwap() : nullptr)
        answer["offer"] = {offer->ResourceGive.Key, offer->ResourceGive.Value, offer->ResourceGot.Key,
                           offer->ResourceGot.Value};
    return answer;
}

Json WorkersOfCity() {
    return {{"free", StockManager::Data().Count(TechnoManager::MainId)},
            {"total", TechnoManager::Total()},
            {"temporary", StockManager::Data().Count(TechnoManager::TemporaryId())}};
}

}  // namespace

void StartActivities() {
    Operations& operations = Operations::Get();
    operations.AddAction("upgrade ID [SPECIAL]", Upgrade);
    operations.AddAction("craft ID RECIPE", Craft);
    operations.AddAction("finish ID", Finish);
    // The command "click" taps a building, wherever the camera is.
    operations.AddAction("click ID", [](const Words& words) { UnitOnMap(words.Int(0)).MouseUp(); });
    operations.AddQuestion("process ID", Process);
    operations.AddQuestion("workers", WorkersOfCity);
}
