#pragma once
#include <string>
#include <vector>

#include "activities/port/port_save_data.h"
#include "engine/core/event.h"

class UnitBase;
struct Transaction;
enum class EventType;

/// The rules of sending goods from world to world. Vehicles are named by their ids; records that are answered last
/// until the next call. Whatever costs something answers whether it was paid, and changes nothing otherwise.
class PortService {
public:
    using Vehicles = std::vector<const DeliveryUnitSave*>;

    explicit PortService(PortSaveData& save) : _save(save) {}
    /// The record has been read anew, and no port stands yet.
    void Reset();
    const PortSaveData& Record() const { return _save; }

    // ---- ports
    /// The port building of the current world.
    void AsignModel(UnitBase& port);
    UnitBase* Port() const;
    void UpdateUnitData(int sid, int stockCapacity, bool portUnlocked, Int2 coordinats);
    bool IsPortAvailable(WorldName world) const;
    /// Goods have somewhere to go.
    bool IsFullyFunctional() const;
    /// 0 when either has no port.
    int GetDistance(WorldName home, WorldName destination) const;

    /// The player is on the way to a delivery in another world.
    bool NeedOpenPortOnWorldLoaded() const { return _save.NeedOpenPortOnWorldLoaded; }
    void SetNeedOpenPortOnWorldLoaded(bool value);

    // ---- vehicles
    /// Those of this world's port, in the designers' order; they get their records here.
    Vehicles GetUnitsAssignedToPort();
    /// On their way to this world, or waiting in it.
    Vehicles GetUnitsGoingToPort() const;
    /// One of them waits to be unloaded.
    bool HasArrival() const;
    /// On their way from or to this world.
    Vehicles GetUnitsInProgressForCurrentMap() const;
    const DeliveryUnitSave* GetDeliveryUnitSave(const std::string& id) const { return Find(id); }
    /// Null unless it belongs to this world's port.
    const DeliveryUnit* GetDeliveryUnitModel(const std::string& id) const;

    bool UnlockUnit(const std::string& id);
    bool UnlockBox(const std::string& id, int index);

    // ---- loading a vehicle that is at home
    /// Chooses where it is to go, and empties the boxes that the stock no longer covers.
    void PrepareDelivery(const std::string& id, WorldName destination);
    /// Cuts the amount to what the box takes, and to what the other boxes leave of the stock.
    void SetCargo(const std::string& id, int index, ScriptableIntInt cargo);
    /// The same for all boxes as they are: the stock or the room for the goods may have changed.
    void FitCargo(const std::string& id);
    int GetCargoboxCapacity(const std::string& unitId, WorldName destination) const;
    static std::vector<ScriptableIntInt> GetUnitCargo(const DeliveryUnitSave& unit);
    static int GetMaterialsCount(const DeliveryUnitSave& unit);
    /// In this world's coins; nothing during a tutorial.
    int GetDeliveryCost(const DeliveryUnitSave& unit) const;
    int GetDeliveryDuration(const DeliveryUnitSave& unit) const;
    /// Fare and cargo leave the stock together.
    bool SendDelivery(WorldName destination, const std::string& id);

    // ---- its arrival
    void RecalculateUnitTimeState(const std::string& id);
    static int GetSpeedUpPrice(int seconds);
    bool ForceCompleteDelivery(const std::string& id);
    /// Unloads what has arrived in this world, and answers what came into the stock. Icons fly from the given point of
    /// the interface. What finds no room stays in its box, and is offered for sale.
    std::vector<ScriptableIntInt> CatchUnitCargo(const std::string& id, Vec2 animStartPosition);

private:
    DeliveryUnitSave* Find(const std::string& id) const;
    DeliveryUnitSave* Find(const std::string& id, DeliveryState state) const;
    DeliveryUnitSave* FindArrived(const std::string& id) const;
    const PortUnitSave* PortIn(WorldName world) const;
    const PortAdminItem* PortData() const;
    /// With this port as its reason.
    Transaction TransactionOf(std::vector<ScriptableIntInt> materials, EventType reason) const;
    bool Pay(std::vector<ScriptableIntInt> price, EventType reason) const;

    void BringIn(const std::vector<ScriptableIntInt>& cargo, Vec2 animStartPosition) const;
    void SellResources(const std::string& id, ScriptableIntInt costOfMaterials);
    void ReleaseDeliveryUnit(DeliveryUnitSave& unit);

    PortSaveData& _save;
    Ref<UnitBase> _port;
};
