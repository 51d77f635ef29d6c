#pragma once
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "gamedata/units/facility_kinds.h"
#include "save/save_object.h"

// What is stored of ports and their vehicles, in one record for all worlds, so that goods sent from one can be unloaded
// in another. Only `PortService` changes the record.

enum class DeliveryState {
    Unavailable,  // not bought
    Available,    // at home
    InProgress,
    Complete  // arrived, and not unloaded yet
};

/// A world's port, as it was when the player was last in that world.
struct PortUnitSave {
    int Sid = 0;
    WorldName Location = WorldName::Undefined;
    CellXY Coordinate{0, 0};
    bool IsAvalable = false;  // true when the port is built
    int StockCapacity = 0;    // no box that is sent to the port takes more

    static void Describe(Fields<PortUnitSave>& f);
};

/// A box of goods on a vehicle. While the vehicle is at home, the content is only a choice: the goods are still in the
/// stock.
struct CargoContainerSave {
    std::optional<ScriptableIntInt> Content;
    bool Unlocked = false;

    /// The material in the box and its amount; (0, 0) for a locked or empty box, or an unknown material.
    ScriptableIntInt Cargo() const;
    static void Describe(Fields<CargoContainerSave>& f);
};

/// A vehicle that carries goods between worlds: a train or a plane.
struct DeliveryUnitSave {
    std::string Id;
    DeliveryUnit OriginData;
    WorldName Home = WorldName::Undefined, Destination = WorldName::Undefined;
    DeliveryState State = DeliveryState::Unavailable;
    std::vector<CargoContainerSave> Containers;
    std::int64_t EndTime = 0;
    int Duration = 0;
    bool IsDonate = false;  // bought for bucks; follows from `OriginData`, whatever was read

    /// The vehicle's boxes of goods that the design data knows; others are only kept in the record.
    std::span<CargoContainerSave> Boxes() { return {Containers.data(), BoxCount()}; }
    std::span<const CargoContainerSave> Boxes() const { return {Containers.data(), BoxCount()}; }
    std::size_t BoxCount() const { return std::min(Containers.size(), OriginData.Containers.size()); }

    /// The seconds until the vehicle arrives, below 0 once it is overdue.
    int SecondsLeft() const;
    /// How much of the trip the vehicle has done, from 0 to 1.
    float PartDone() const;

    static void Describe(Fields<DeliveryUnitSave>& f);
};

class PortSaveData final : public SaveRecord<PortSaveData> {
public:
    std::vector<PortUnitSave> PortUnits;
    std::vector<DeliveryUnitSave> DeliveryUnits;
    bool NeedOpenPortOnWorldLoaded = false;

    using SaveObject::SetDirty;
    std::string GetSaveKey() const override { return SaveKeys::User("PortManager"); }
    static void Describe(Fields<PortSaveData>& f);
};
