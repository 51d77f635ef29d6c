#pragma once
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "gamedata/units/facility_kinds.h"
#include "save/save_object.h"

// What is stored of ports and their vehicles. It is one record for all worlds, so that what was sent from one can be
// caught in another. Only `PortService` changes it.

enum class DeliveryState {
    Unavailable,  // not bought
    Available,    // at home
    InProgress,
    Complete  // arrived, and not unloaded yet
};

/// A world's port, as it was when the player was last there.
struct PortUnitSave {
    int Sid = 0;
    WorldName Location = WorldName::Undefined;
    CellXY Coordinate{0, 0};
    bool IsAvalable = false;  // it is built
    int StockCapacity = 0;    // no box that is sent there takes more

    static void Describe(Fields<PortUnitSave>& f);
};

/// A box. While its vehicle is at home, the content is only a choice: the goods are still in the stock.
struct CargoContainerSave {
    std::optional<ScriptableIntInt> Content;
    bool Unlocked = false;

    /// (0, 0) when it is locked or empty, or names a material that the game does not know.
    ScriptableIntInt Cargo() const;
    static void Describe(Fields<CargoContainerSave>& f);
};

/// A train or a plane.
struct DeliveryUnitSave {
    std::string Id;
    DeliveryUnit OriginData;
    WorldName Home = WorldName::Undefined, Destination = WorldName::Undefined;
    DeliveryState State = DeliveryState::Unavailable;
    std::vector<CargoContainerSave> Containers;
    std::int64_t EndTime = 0;
    int Duration = 0;
    bool IsDonate = false;  // bought for bucks; follows from `OriginData`, whatever was read

    /// The containers that its design knows; any others are only kept.
    std::span<CargoContainerSave> Boxes() { return {Containers.data(), BoxCount()}; }
    std::span<const CargoContainerSave> Boxes() const { return {Containers.data(), BoxCount()}; }
    std::size_t BoxCount() const { return std::min(Containers.size(), OriginData.Containers.size()); }

    /// Below 0 once it is overdue.
    int SecondsLeft() const;
    /// Of its trip, from 0 to 1.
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
