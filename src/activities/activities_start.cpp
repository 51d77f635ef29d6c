#include "activities/activities_start.h"

#include <nlohmann/json.hpp>

#include "activities/mission_house_manager.h"
#include "activities/order_table_manager.h"
#include "activities/port_manager.h"
#include "activities/workers/techno_manager.h"
#include "economy/stock/stock_manager.h"
#include "engine/app/operations.h"
#include "server/time/unix_time.h"
#include "services/notifications/upgrade_notification.h"
#include "units/actions/unit_action_base.h"
#include "units/activities/swap_house_crafting_activity.h"
#include "units/activities/upgrade_activity.h"
#include "units/bubbles/unit_notification_component.h"
#include "units/units_manager.h"
#include "units/units_start.h"

namespace {

// ---- what the buildings' windows will do

void Upgrade(const Words& words) {
    UnitBase& unit = UnitOnMap(words.Int(0));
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
    unit.UnitData.SetFormulaId(words.Int(1));
    if (TechnoManager::TryStartJob(unit, *unit.CraftingActivity, false)) return;
    unit.UnitData.SetFormulaId(0);
    throw std::runtime_error("something is missing");
}

/// As a speed-up does; a swap house trades.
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
    const auto state = std::size_t(record.ActionState());
    Json answer{{"state", state < std::size(States) ? States[state] : "unknown"}, {"level", record.Level()}};
    if (unit.IsProcess())
        answer["left"] =
            UnixTime::GetRemainingTimeProcess(unit.IsUpgrade() ? record.UpgradeTime() : record.CraftingTime());
    const auto* house = dynamic_cast<const SwapHouseCraftingActivity*>(unit.CraftingActivity.get());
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

Json RemindedUnits() {
    Json ids = Json::array();
    for (const auto& reminder : UpgradeNotification::Reminders()) ids.push_back(reminder.UnitId);
    return {{"units", ids}};
}

// ---- scouts, orders and ships

void SendScout(const Words& words) {
    const UnitBase& camp = UnitOnMap(words.Int(0));
    if (camp.Class() != UnitClass::MissionHouseUnit || !camp.CraftingActivity)
        throw std::runtime_error("it has no scouts");
    const int endTime = int(UnixTime::NowTime()) + words.Int(1);
    MissionHouseManager::MissionHouseScoutsService().Scouts[words.Int(0)].push_back({endTime});
    camp.CraftingActivity->Start();
}
void CollectScouts(const Words& words) {
    MissionHouseScoutsService& service = MissionHouseManager::MissionHouseScoutsService();
    std::erase_if(service.Scouts[words.Int(0)],
                  [](const MissionHouseScoutData& scout) { return scout.EndTime <= UnixTime::NowTime(); });
    service.OnMissionHouseProcessFinishEvent.Raise(words.Int(0));
}

void RefreshOrderHouses() {
    for (const UnitBase* house : UnitsManager::GetMany.ByType(UnitClass::OrderHouseUnit))
        house->NotificationComponent->RefreshState();
}
void PlaceOrder(const Words& words) {
    ActiveOrder& order = OrderTableManager::ActiveOrders().emplace_back();
    for (const auto& [sid, count] : words.Pairs()) order.Requires.push_back({.Requires = {sid, count}});
    RefreshOrderHouses();
}
void SetOrderReward(const Words& words) {
    OrderTableManager::Mediator().HasReward = words.Text(0) == "on";
    RefreshOrderHouses();
}

void SetDelivery(const Words& words) {
    for (const UnitBase* port : UnitsManager::GetMany.ByType(UnitClass::PortUnit))
        port->UnitAction->SetActionState(words.Text(0) == "arrived" ? ActionState::ReadyCraft
                                                                    : ActionState::SimpleStage);
}

}  // namespace

void StartActivities() {
    Operations& operations = Operations::Get();
    operations.AddAction("upgrade ID [SPECIAL]", Upgrade);
    operations.AddAction("craft ID RECIPE", Craft);
    operations.AddAction("finish ID", Finish);
    // A tap, wherever the camera is.
    operations.AddAction("click ID", [](const Words& words) { UnitOnMap(words.Int(0)).MouseUp(); });
    operations.AddQuestion("process ID", Process);
    operations.AddQuestion("workers", WorkersOfCity);
    operations.AddQuestion("reminders", RemindedUnits);

    operations.AddAction("send-scout ID SECONDS", SendScout);
    operations.AddAction("collect-scouts ID", CollectScouts);
    operations.AddAction("order SID COUNT...", PlaceOrder);
    operations.AddAction("order-reward on|off", SetOrderReward);
    operations.AddAction("ports COUNT",
                         [](const Words& words) { PortManager::Service().AvailablePorts = words.Int(0); });
    operations.AddAction("delivery arrived|taken", SetDelivery);
}
