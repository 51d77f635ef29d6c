#pragma once
#include <string>
#include <vector>

#include "activities/port/port_save_data.h"
#include "engine/core/event.h"

class UnitBase;
struct Transaction;
enum class EventType;

/// The rules for sending goods from world to world. Vehicles are named by their ids; a returned record is only valid
/// until the next call. Functions that cost something answer whether it was paid; if not, they change nothing.
class PortService {
public:
    using Vehicles = std::vector<const DeliveryUnitSave*>;

    explicit PortService(PortSaveData& save) : _save(save) {}
    /// Called when the stored record of ports and vehicles has been read anew, and no port stands yet.
    void Reset();
    const PortSaveData& Record() const { return _save; }

    // ---- ports
    /// Tells the service which building is the current world's port.
    void AsignModel(UnitBase& port);
    UnitBase* Port() const;
    void UpdateUnitData(int sid, int stockCapacity, bool portUnlocked, Int2 coordinats);
    bool IsPortAvailable(WorldName world) const;
    /// Whether goods have somewhere to go: at least two worlds have a port.
    bool IsFullyFunctional() const;
    /// The distance between the ports of two worlds, 0 when either has none.
    int GetDistance(WorldName home, WorldName destination) const;

    /// True while the player is on the way to a delivery in another world.
    bool NeedOpenPortOnWorldLoaded() const { return _save.NeedOpenPortOnWorldLoaded; }
    void SetNeedOpenPortOnWorldLoaded(bool value);

    // ---- vehicles
    /// The vehicles of this world's port, in the designers' order. A vehicle without a record gets one.
    Vehicles GetUnitsAssignedToPort();
    /// The vehicles that are on their way to this world, or waiting in it.
    Vehicles GetUnitsGoingToPort() const;
    /// Whether a vehicle waits in this world to be unloaded.
    bool HasArrival() const;
    /// The vehicles that are on their way from or to this world.
    Vehicles GetUnitsInProgressForCurrentMap() const;
    const DeliveryUnitSave* GetDeliveryUnitSave(const std::string& id) const { return Find(id); }
    /// The design data of a vehicle, null unless it belongs to this world's port.
    const DeliveryUnit* GetDeliveryUnitModel(const std::string& id) const;

    bool UnlockUnit(const std::string& id);
    bool UnlockBox(const std::string& id, int index);

    // ---- loading a vehicle that is at home
    /// Chooses where a vehicle is to go, and empties the boxes that the stock no longer covers.
    void PrepareDelivery(const std::string& id, WorldName destination);
    /// Chooses what a vehicle's box is to carry, cut to what the box takes and the other boxes leave of the stock.
    void SetCargo(const std::string& id, int index, ScriptableIntInt cargo);
    /// Cuts the amounts in a vehicle's boxes as `SetCargo` does: the stock or the boxes' room may have changed.
    void FitCargo(const std::string& id);
    int GetCargoboxCapacity(const std::string& unitId, WorldName destination) const;
    static std::vector<ScriptableIntInt> GetUnitCargo(const DeliveryUnitSave& unit);
    static int GetMaterialsCount(const DeliveryUnitSave& unit);
    /// What it costs to send a vehicle, in coins of this world; nothing during a tutorial.
    int GetDeliveryCost(const DeliveryUnitSave& unit) const;
    int GetDeliveryDuration(const DeliveryUnitSave& unit) const;
    /// Sends a vehicle on its way, and takes its fare and its cargo out of the stock together.
    bool SendDelivery(WorldName destination, const std::string& id);

    // ---- a vehicle's arrival
    void RecalculateUnitTimeState(const std::string& id);
    static int GetSpeedUpPrice(int seconds);
    bool ForceCompleteDelivery(const std::string& id);
    /// Unloads a vehicle that has arrived in this world, and answers what came into the stock. Icons fly from the given
    /// point. Goods without room stay in their box, and the player is offered coins for them.
    std::vector<ScriptableIntInt> CatchUnitCargo(const std::string& id, Vec2 animStartPosition);

private:
    DeliveryUnitSave* Find(const std::string& id) const;
    DeliveryUnitSave* Find(const std::string& id, DeliveryState state) const;
    DeliveryUnitSave* FindArrived(const std::string& id) const;
    const PortUnitSave* PortIn(WorldName world) const;
    const PortAdminItem* PortData() const;
    /// Makes a transaction of the stock, with the event `reason` and this port as its purpose.
    Transaction TransactionOf(std::vector<ScriptableIntInt> materials, EventType reason) const;
    bool Pay(std::vector<ScriptableIntInt> price, EventType reason) const;

    void BringIn(const std::vector<ScriptableIntInt>& cargo, Vec2 animStartPosition) const;
    void SellResources(const std::string& id, ScriptableIntInt costOfMaterials);
    void ReleaseDeliveryUnit(DeliveryUnitSave& unit);

    PortSaveData& _save;
    Ref<UnitBase> _port;
};
