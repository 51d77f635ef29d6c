/*
 * Carries a vehicle through its round: bought, loaded, sent, arrived, unloaded and available
 * again, where the state in its record decides which calls take effect. At home its boxes hold
 * mere choices; `SendDelivery` takes goods and coins from the stock in one payment and sets the
 * end time. No timer runs here: `RecalculateUnitTimeState` has to be called to mark the arrival,
 * unless `ForceCompleteDelivery` buys it. `CatchUnitCargo` then moves the cargo into the stock,
 * and what finds no room stays aboard until `SellResources` or a later call. Design data and
 * unloading need a port assigned in `_port`.
 */
#include "activities/port/port_service.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <limits>

#include "activities/port_manager.h"
#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "economy/formulas/formula_keeper.h"
#include "economy/saturated.h"
#include "economy/stock/stock_manager.h"
#include "engine/core/log.h"
#include "foundation/lookups/design_data.h"
#include "gamedata/world_name.h"
#include "server/time/unix_time.h"
#include "tutorial/tutorial_manager.h"
#include "ui/facilities/dialogs/crowded_warehouse_window.h"
#include "ui/framework/rewards/ui_reward_fx_system.h"
#include "ui/framework/windows/window_manager.h"
#include "units/unit_base.h"
#include "world/world_manager.h"

namespace {

bool CostsBucks(const DeliveryUnit& model) {
    return std::ranges::count(model.Cost, StockManager::Bucks, &ScriptableIntInt::Key) > 0;
}

/// Updates a vehicle's record, since designers may have changed prices or added boxes.
void FollowDesign(DeliveryUnitSave& unit, const DeliveryUnit& model) {
    unit.OriginData = model;
    unit.IsDonate = CostsBucks(model);
    // Boxes are only appended, so the content and locks of those already in the record survive.
    // With 2 boxes stored and 3 designed, one is added, unlocked from the start if it costs
    // nothing.
    for (std::size_t i = unit.Containers.size(); i < model.Containers.size(); ++i)
        unit.Containers.push_back({.Content = std::nullopt, .Unlocked = model.Containers[i].Cost.empty()});
}

bool IsDesignedVehicle(const std::string& id) {
    const auto* ports = PointerHelper::LoadModel<PortDataModel>();
    return ports && std::ranges::any_of(ports->GetCollection(), [&](const PortAdminItem& port) {
               return std::ranges::count(port.DeliveryUnits, id, &DeliveryUnit::Id) > 0;
           });
}

/// Logs the vehicle, boxes and materials of a record that the design data lacks. They stay in the record, for a version
/// of the game that knows them again.
void ReportUnknown(const DeliveryUnitSave& unit) {
    if (!IsDesignedVehicle(unit.Id)) Log::Error("the port's record has the unknown vehicle {}", unit.Id);
    if (unit.BoxCount() < unit.Containers.size()) Log::Error("the vehicle {} has an unknown box", unit.Id);
    for (const CargoContainerSave& box : unit.Boxes())
        if (box.Unlocked && box.Content && box.Content->Key != box.Cargo().Key)
            Log::Error("the vehicle {} carries the unknown material {}", unit.Id, box.Content->Key);
}

template <class Condition>
PortService::Vehicles VehiclesThat(const PortSaveData& save, Condition holds) {
    PortService::Vehicles found;
    for (const DeliveryUnitSave& unit : save.DeliveryUnits)
        if (holds(unit)) found.push_back(&unit);
    return found;
}

// Null for a null vehicle or an index out of range. A negative index turns into a huge unsigned
// number, so the one comparison rejects it too.
CargoContainerSave* BoxOf(DeliveryUnitSave* unit, int index) {
    return unit && std::size_t(index) < unit->BoxCount() ? &unit->Boxes()[std::size_t(index)] : nullptr;
}

void AddUp(std::vector<ScriptableIntInt>& list, int sid, int amount) {
    const auto known = std::ranges::find(list, sid, &ScriptableIntInt::Key);
    if (known == list.end()) return list.push_back({sid, amount});
    known->Value = Saturated(std::int64_t(known->Value) + amount);
}

struct Unloading {
    std::vector<ScriptableIntInt> Added, Crowded;
    int PriceOfCrowded = 0;
};
/// Takes out of a vehicle's boxes what the stock has room for.
Unloading UnloadBoxes(DeliveryUnitSave& unit) {
    Unloading result;
    for (CargoContainerSave& box : unit.Boxes()) {
        const auto [sid, amount] = box.Cargo();
        // Locked, empty and unknown boxes all report an amount of 0; skipping them leaves their
        // stored content as it was.
        if (amount == 0) continue;
        // The stock is not changed until `BringIn`, so what earlier boxes of this vehicle bring of
        // the same material has to be counted here.
        const std::int64_t brought = CheckService::Sum(result.Added, sid);
        // With a volume of 100, 70 in the stock and 20 from earlier boxes, the room is 10. If a
        // box of 25 does not fit, 10 are taken and 15 stay.
        const int room = Saturated(StockManager::Data().Volume() - brought - StockManager::Data().Count(sid));
        const bool fits = !StockManager::Check().IsInLimit(sid, Saturated(brought + amount));
        // The room is below 0 when the stock already holds more than its volume; nothing is taken
        // then.
        const int taken = fits ? amount : std::max(room, 0);
        if (taken > 0) AddUp(result.Added, sid, taken);
        if (fits) {
            box.Content.reset();
            continue;
        }
        // The rest stays in the box, so that it can still be sold or unloaded after the player has
        // made room.
        box.Content->Value -= taken;
        AddUp(result.Crowded, sid, amount - taken);
        const int price = StockManager::MaterialPrice().GetPrice(sid, amount - taken).Value;
        result.PriceOfCrowded = Saturated(std::int64_t(result.PriceOfCrowded) + price);
    }
    return result;
}

}  // namespace

void PortService::Reset() {
    // The record outlives the port's unit in the scene. Until `AsignModel` gives a new one, there
    // is no design data of a port and no vehicle can be unloaded.
    _port = nullptr;
    for (DeliveryUnitSave& unit : _save.DeliveryUnits) {
        unit.IsDonate = CostsBucks(unit.OriginData);
        ReportUnknown(unit);
    }
}

// ---- ports

void PortService::AsignModel(UnitBase& port) {
    _port = &port;
}
UnitBase* PortService::Port() const {
    return _port.Get();
}
const PortAdminItem* PortService::PortData() const {
    return _port ? _port->UnitAdminData->AdminDataByCast<PortAdminItem>() : nullptr;
}

void PortService::UpdateUnitData(int sid, int stockCapacity, bool portUnlocked, Int2 coordinats) {
    // Records are told apart by `sid`: a known port is overwritten as a whole, an unknown one is
    // appended. The world is the current one, so this has to be called while the player is there.
    const auto known = std::ranges::find(_save.PortUnits, sid, &PortUnitSave::Sid);
    PortUnitSave& port = known == _save.PortUnits.end() ? _save.PortUnits.emplace_back() : *known;
    port = {sid, WorldManager::CurrentWorldName(), coordinats, portUnlocked, stockCapacity};
    _save.SetDirty();
}

const PortUnitSave* PortService::PortIn(WorldName world) const {
    const auto found = std::ranges::find(_save.PortUnits, world, &PortUnitSave::Location);
    // A vehicle without a destination has `Undefined`, which must not match a record whose
    // location was never set.
    return found == _save.PortUnits.end() || world == WorldName::Undefined ? nullptr : &*found;
}

bool PortService::IsPortAvailable(WorldName world) const {
    const PortUnitSave* port = PortIn(world);
    return port && port->IsAvalable;
}

bool PortService::IsFullyFunctional() const {
    // A delivery needs a port at both ends, so one built port is not enough.
    return std::ranges::count_if(_save.PortUnits, &PortUnitSave::IsAvalable) > 1;
}

int PortService::GetDistance(WorldName home, WorldName destination) const {
    const PortUnitSave *from = PortIn(home), *to = PortIn(destination);
    // Ports at (0, 0) and (3, 4) are 5 apart. The distance is 0 when either world has no record of
    // a port, and a built port is not required.
    return from && to ? int(std::lround(glm::distance(Vec2(from->Coordinate), Vec2(to->Coordinate)))) : 0;
}

void PortService::SetNeedOpenPortOnWorldLoaded(bool value) {
    _save.NeedOpenPortOnWorldLoaded = value;
    _save.SetDirty();
}

// ---- vehicles

DeliveryUnitSave* PortService::Find(const std::string& id) const {
    // The result points into the list of records, so it must not be kept across a call that may
    // add a vehicle.
    const auto found = std::ranges::find(_save.DeliveryUnits, id, &DeliveryUnitSave::Id);
    return found == _save.DeliveryUnits.end() ? nullptr : &*found;
}
// Lets a caller name the state it requires: called at the wrong time, it gets null, as for an
// unknown vehicle, and can leave without a change.
DeliveryUnitSave* PortService::Find(const std::string& id, DeliveryState state) const {
    DeliveryUnitSave* unit = Find(id);
    return unit && unit->State == state ? unit : nullptr;
}

// Besides listing the vehicles of the current port, this creates the records that are lacking, so
// a newly designed vehicle can be found by its id only after this call.
PortService::Vehicles PortService::GetUnitsAssignedToPort() {
    const PortAdminItem* port = PortData();
    if (!port) return {};
    for (const DeliveryUnit& model : port->DeliveryUnits) {
        DeliveryUnitSave* unit = Find(model.Id());
        if (!unit) {
            unit = &_save.DeliveryUnits.emplace_back();
            unit->Id = model.Id();
            unit->Home = WorldManager::CurrentWorldName();
            // A vehicle without a price needs no purchase and starts at home.
            unit->State = model.Cost.empty() ? DeliveryState::Available : DeliveryState::Unavailable;
            _save.SetDirty();
        }
        // A new record has no boxes until this call adds them.
        FollowDesign(*unit, model);
    }
    Vehicles units;  // pointers only now, since the list of records may have grown
    for (const DeliveryUnit& model : port->DeliveryUnits) units.push_back(Find(model.Id()));
    return units;
}

PortService::Vehicles PortService::GetUnitsGoingToPort() const {
    return VehiclesThat(_save, [here = WorldManager::CurrentWorldName()](const DeliveryUnitSave& unit) {
        return unit.Destination == here &&
               (unit.State == DeliveryState::InProgress || unit.State == DeliveryState::Complete);
    });
}

bool PortService::HasArrival() const {
    return std::ranges::any_of(GetUnitsGoingToPort(), [](const DeliveryUnitSave* unit) {
        // A vehicle stays `InProgress` past its time until someone recalculates its state, so an
        // overdue one counts as arrived too.
        return unit->State == DeliveryState::Complete || unit->SecondsLeft() < 0;
    });
}

PortService::Vehicles PortService::GetUnitsInProgressForCurrentMap() const {
    return VehiclesThat(_save, [here = WorldManager::CurrentWorldName()](const DeliveryUnitSave& unit) {
        return unit.State == DeliveryState::InProgress && (unit.Home == here || unit.Destination == here);
    });
}

const DeliveryUnit* PortService::GetDeliveryUnitModel(const std::string& id) const {
    const PortAdminItem* port = PortData();
    if (!port) return nullptr;
    // Only the vehicles of the current port's design are searched; one that belongs to another
    // port gives null.
    const auto found = std::ranges::find(port->DeliveryUnits, id, &DeliveryUnit::Id);
    return found == port->DeliveryUnits.end() ? nullptr : &*found;
}

// ---- buying

Transaction PortService::TransactionOf(std::vector<ScriptableIntInt> materials, EventType reason) const {
    return {.Materials = std::move(materials),
            .TransactionContext = {{.EventType = reason, .Target = _port ? _port->UnitData.SId() : 0}}};
}
// False means not paid, and the callers then leave the state or lock that was to be bought as it
// is.
bool PortService::Pay(std::vector<ScriptableIntInt> price, EventType reason) const {
    return StockManager::Transaction().Remove(TransactionOf(std::move(price), reason));
}

bool PortService::UnlockUnit(const std::string& id) {
    DeliveryUnitSave* unit = Find(id, DeliveryState::Unavailable);
    if (!unit || !Pay(unit->OriginData.Cost, EventType::BuyTrain)) return false;
    unit->State = DeliveryState::Available;
    _save.SetDirty();
    return true;
}

bool PortService::UnlockBox(const std::string& id, int index) {
    DeliveryUnitSave* unit = Find(id);
    CargoContainerSave* box = BoxOf(unit, index);
    // The order of the tests matters: the price is read only once the box, and with it the
    // vehicle, is known to exist, and a box that is already unlocked is not charged again.
    if (!box || box->Unlocked || !Pay(unit->OriginData.Containers[std::size_t(index)].Cost, EventType::BuyBox))
        return false;
    box->Unlocked = true;
    _save.SetDirty();
    return true;
}

// ---- loading

void PortService::PrepareDelivery(const std::string& id, WorldName destination) {
    DeliveryUnitSave* unit = Find(id, DeliveryState::Available);
    if (!unit) return;
    unit->Destination = destination;
    std::vector<ScriptableIntInt> loaded;
    for (CargoContainerSave& box : unit->Boxes()) {
        const auto [sid, amount] = box.Cargo();
        if (sid == 0) continue;
        loaded.push_back({sid, std::min(amount, GetCargoboxCapacity(id, destination))});
        // The check covers the boxes accepted so far together with this one. A refused box becomes
        // (0, 0) in the list as well, so that it does not weigh on the boxes after it.
        if (amount == 0 || !StockManager::Check().IsEnough(loaded)) loaded.back() = {};
        box.Content = loaded.back();
    }
    _save.SetDirty();
}

void PortService::SetCargo(const std::string& id, int index, ScriptableIntInt cargo) {
    DeliveryUnitSave* unit = Find(id, DeliveryState::Available);
    CargoContainerSave* box = BoxOf(unit, index);
    if (!box || !box->Unlocked) return;
    // Emptied before the count below, or the box's old content would be taken for goods claimed by
    // another box.
    box->Content.reset();
    const int left =
        Saturated(StockManager::Data().Count(cargo.Key) - CheckService::Sum(GetUnitCargo(*unit), cargo.Key));
    // With 100 in the stock, 60 of them in other boxes, a wish for 70 and a capacity of 50, the
    // box gets 40. The lower bound covers other boxes that claim more than the stock has. The
    // material stays chosen even at amount 0.
    cargo.Value = std::max(0, std::min({cargo.Value, left, GetCargoboxCapacity(id, unit->Destination)}));
    box->Content = cargo;
    _save.SetDirty();
}

// Puts each box's own choice through `SetCargo` again, so amounts can shrink but not grow. Earlier
// boxes give way first: with 50 in the stock and two boxes of 30, the first drops to 20 and the
// second keeps 30.
void PortService::FitCargo(const std::string& id) {
    const DeliveryUnitSave* unit = Find(id, DeliveryState::Available);
    for (int i = 0; unit && i < int(unit->BoxCount()); ++i)
        if (const ScriptableIntInt cargo = unit->Boxes()[std::size_t(i)].Cargo(); cargo.Key != 0)
            SetCargo(id, i, cargo);
}

int PortService::GetCargoboxCapacity(const std::string& unitId, WorldName destination) const {
    constexpr int Unlimited = std::numeric_limits<int>::max();
    const PortUnitSave* port = PortIn(destination);
    const DeliveryUnit* model = GetDeliveryUnitModel(unitId);
    // The smaller limit counts: 40 at the port and 60 for the vehicle give 40. A side that is not
    // known sets no limit, as when no destination is chosen yet.
    return std::min(port ? port->StockCapacity : Unlimited, model ? model->Capacity : Unlimited);
}

// One entry for each filled box, so a material in two boxes is listed twice.
std::vector<ScriptableIntInt> PortService::GetUnitCargo(const DeliveryUnitSave& unit) {
    std::vector<ScriptableIntInt> cargo;
    for (const CargoContainerSave& box : unit.Boxes())
        if (box.Cargo().Value > 0) cargo.push_back(box.Cargo());
    return cargo;
}

int PortService::GetMaterialsCount(const DeliveryUnitSave& unit) {
    std::int64_t count = 0;
    for (const CargoContainerSave& box : unit.Boxes()) count += box.Cargo().Value;
    return Saturated(count);
}

int PortService::GetDeliveryCost(const DeliveryUnitSave& unit) const {
    if (TutorialManager::IsTutorialActive()) return 0;
    const int materials = GetMaterialsCount(unit), distance = GetDistance(unit.Home, unit.Destination);
    return unit.IsDonate ? FormulaKeeper::GetDeliveryCostDonate(materials, distance)
                         : FormulaKeeper::GetDeliveryCost(materials, distance, unit.OriginData.Factor);
}

int PortService::GetDeliveryDuration(const DeliveryUnitSave& unit) const {
    constexpr int Hour = 3600, Day = 86400;
    const int distance = GetDistance(unit.Home, unit.Destination);
    // A trip takes at least an hour and at most a day: a formula result of 600 seconds becomes
    // 3600.
    return std::clamp(FormulaKeeper::GetDeliveryDuration(GetMaterialsCount(unit), distance, unit.OriginData.Factor),
                      Hour, Day);
}

bool PortService::SendDelivery(WorldName destination, const std::string& id) {
    DeliveryUnitSave* unit = Find(id, DeliveryState::Available);
    if (!unit || unit->Home != WorldManager::CurrentWorldName() || GetMaterialsCount(*unit) == 0) return false;
    // Set before the price and the duration are worked out, since both read the distance to it
    // from the vehicle.
    unit->Destination = destination;
    std::vector<ScriptableIntInt> price = GetUnitCargo(*unit);
    // Coins and goods go into one payment, so the vehicle leaves only when that payment succeeds.
    price.insert(price.begin(), {WorldManager::WorldData().Constant.Coins, GetDeliveryCost(*unit)});
    if (!Pay(std::move(price), EventType::LoadingMaterial)) return false;
    unit->State = DeliveryState::InProgress;
    unit->Duration = GetDeliveryDuration(*unit);
    // Needs the `Duration` set just above, which `PartDone` also reads during the trip.
    unit->EndTime = UnixTime::NowTime() + unit->Duration;
    _save.SetDirty();
    return true;
}

// ---- the arrival

void PortService::RecalculateUnitTimeState(const std::string& id) {
    DeliveryUnitSave* unit = Find(id, DeliveryState::InProgress);
    if (!unit || unit->SecondsLeft() > 0) return;
    unit->State = DeliveryState::Complete;
    _save.SetDirty();
}

int PortService::GetSpeedUpPrice(int seconds) {
    return FormulaKeeper::GetPriceForSpeedUp(seconds);
}

bool PortService::ForceCompleteDelivery(const std::string& id) {
    DeliveryUnitSave* unit = Find(id, DeliveryState::InProgress);
    if (!unit) return false;
    const int price = GetSpeedUpPrice(unit->SecondsLeft());
    // A price of 0 or less, as the formula may give for little time left, skips the payment and
    // still completes the trip.
    if (price > 0 && !Pay({{StockManager::Bucks, price}}, EventType::SpeedUpTrain)) return false;
    EventListener::OnDataUpdate(EventData(EventType::SpeedUpTrain));
    unit->State = DeliveryState::Complete;
    // Moves the end to the present, so that no seconds are left and the trip shows as fully done.
    unit->EndTime = UnixTime::NowTime();
    _save.SetDirty();
    return true;
}

// Also makes sure that `_port` is set, which `BringIn` and `SellResources` rely on when they use
// it without a test.
DeliveryUnitSave* PortService::FindArrived(const std::string& id) const {
    DeliveryUnitSave* unit = Find(id, DeliveryState::Complete);
    return unit && _port && unit->Destination == WorldManager::CurrentWorldName() ? unit : nullptr;
}

std::vector<ScriptableIntInt> PortService::CatchUnitCargo(const std::string& id, Vec2 animStartPosition) {
    DeliveryUnitSave* unit = FindArrived(id);
    if (!unit) return {};
    // This already changes the boxes, so the goods in `Added` must reach the stock through
    // `BringIn` or they would be lost.
    const Unloading cargo = UnloadBoxes(*unit);
    _save.SetDirty();
    if (!cargo.Added.empty()) BringIn(cargo.Added, animStartPosition);
    // With goods left over, the vehicle is not released: it stays `Complete`, so the sale or
    // another attempt to unload can still find it.
    if (cargo.Crowded.empty()) {
        ReleaseDeliveryUnit(*unit);
        return cargo.Added;
    }
    CrowdedWarehouseWindow::Params offer;
    offer.Crowded = cargo.Crowded;
    offer.CostOfMaterials = {WorldManager::WorldData().Constant.Coins, cargo.PriceOfCrowded};
    // Keeps the id and not the record's address, since the list of records may grow while the
    // window is open.
    offer.FinishWork = [id, price = offer.CostOfMaterials] { PortManager::Service().SellResources(id, price); };
    WindowManager::AddUnique<CrowdedWarehouseWindow>(WindowPriority::OverOtherWindows, std::move(offer));
    return cargo.Added;
}

void PortService::BringIn(const std::vector<ScriptableIntInt>& cargo, Vec2 animStartPosition) const {
    Transaction unloading = TransactionOf(cargo, EventType::UnloadingMaterial);
    unloading.RewardParams = _port->RewardParams();
    unloading.RewardParams->IsNeedFlyReward = false;  // the city is not on the screen; the icons below fly instead
    StockManager::Transaction().Add(unloading);

    std::vector<RewardFX::Params> icons;
    for (const ScriptableIntInt& material : cargo)
        icons.push_back({.sid = material.Key, .startPosition = animStartPosition});
    UiRewardV2FxSystem::Play(std::move(icons));
}

void PortService::SellResources(const std::string& id, ScriptableIntInt costOfMaterials) {
    // Looked up anew, because the vehicle may have been unloaded since the offer was made; then
    // nothing is paid.
    DeliveryUnitSave* unit = FindArrived(id);
    if (!unit) return;
    const TransactionContext sale{.EventType = EventType::SaleFromStock, .Target = _port->UnitData.Id()};
    for (const auto& [sid, amount] : GetUnitCargo(*unit))  // the cargo counts as sold, though the stock never held it
        EventListener::OnDataUpdate(StockRemoveEventData(sid, amount, &sale));
    StockManager::Transaction().Add(
        {.Materials = {costOfMaterials}, .RewardParams = _port->RewardParams(), .TransactionContext = sale});
    // Comes last, since the cargo is read and paid for while the vehicle still counts as arrived;
    // a second call finds no arrived vehicle and pays nothing.
    ReleaseDeliveryUnit(*unit);
}

/// Makes a vehicle available again. The goods that its boxes still name become the choice for its next trip.
void PortService::ReleaseDeliveryUnit(DeliveryUnitSave& unit) {
    unit.Destination = WorldName::Undefined;
    unit.State = DeliveryState::Available;
    _save.SetDirty();
}
