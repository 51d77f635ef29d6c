#pragma once
#include "gamedata/common/points.h"
#include "gamedata/scriptable_object_base.h"
#include "gamedata/world/linear_matrix.h"

// The ground of a world as the map editor draws it. What opening a zone costs, for instance, stands in the designers'
// data.

/// Where the camera looks when a zone is opened.
struct ZoneCenterParams {
    PointXY Position{0, 0};
    float ZoomCoef = 6;
    static void Describe(auto& f) {
        f("Position", &ZoneCenterParams::Position);
        f("ZoomCoef", &ZoneCenterParams::ZoomCoef);
    }
};
/// Where the sound of a zone comes from, how loud it is, and from how far it is heard.
struct ZoneSoundParams {
    PointXYZ Position{0, 0};
    float MinDistance = 1, MaxDistance = 2, SoundVolume = 1;
    static void Describe(auto& f) {
        using S = ZoneSoundParams;
        f("Position", &S::Position);
        f("MinDistance", &S::MinDistance);
        f("MaxDistance", &S::MaxDistance);
        f("SoundVolume", &S::SoundVolume);
    }
};

struct WorldStructureDataTerritory {
    int OrderId = 0;              // the territory's number in the cells
    int SecurityId = 0;           // the sid of the zone on it; 0: none
    int Size = 0;                 // in cells
    std::vector<Vec2> KeyPoints;  // the outline
    std::optional<::ZoneSoundParams> ZoneSoundParams;
    std::optional<::ZoneCenterParams> ZoneCenterParams;

    static void Describe(auto& f) {
        using T = WorldStructureDataTerritory;
        f("OrderId", &T::OrderId);
        f("SecurityId", &T::SecurityId);
        f("Size", &T::Size);
        f("KeyPoints", &T::KeyPoints);
        f("ZoneSoundParams", &T::ZoneSoundParams, OmitDefault);
        f("ZoneCenterParams", &T::ZoneCenterParams, OmitDefault);
    }
};

struct MapCharacteristic {
    int ConstRoadId = 0;        // the road tile that leads out of the world
    int RequireConnection = 0;  // the side on which that tile leads out: 1 up, 2 left, 3 right, 4 down
    PointXY CameraClampMin{0, 0}, CameraClampMax{0, 0};
    PointXYZ CameraDefaultPosition{0, 0};

    static void Describe(auto& f) {
        using M = MapCharacteristic;
        f("ConstRoadId", &M::ConstRoadId);
        f("RequireConnection", &M::RequireConnection);
        f("CameraClampMin", &M::CameraClampMin);
        f("CameraClampMax", &M::CameraClampMax);
        f("CameraDefaultPosition", &M::CameraDefaultPosition);
    }
};

struct AnimalSpawnPointData {
    int ID = 0, Radius = 0, SpawnLimit = 0;
    CellXY Position{0, 0};
    static void Describe(auto& f) {
        using P = AnimalSpawnPointData;
        f("ID", &P::ID);
        f("Radius", &P::Radius);
        f("SpawnLimit", &P::SpawnLimit);
        f("Position", &P::Position);
    }
};
struct MapAnimationSpawnPointData {
    int ID = 0, MapAnimationId = 0;
    bool FlipX = false;
    CellXY Position{0, 0};
    static void Describe(auto& f) {
        using P = MapAnimationSpawnPointData;
        f("ID", &P::ID);
        f("MapAnimationId", &P::MapAnimationId);
        f("FlipX", &P::FlipX);
        f("Position", &P::Position);
    }
};
struct SpawnPointsData {
    std::vector<AnimalSpawnPointData> AnimalSpawnPoints;
    std::vector<MapAnimationSpawnPointData> MapAnimationSpawnPoints;
    static void Describe(auto& f) {
        f("AnimalSpawnPoints", &SpawnPointsData::AnimalSpawnPoints);
        f("MapAnimationSpawnPoints", &SpawnPointsData::MapAnimationSpawnPoints);
    }
};

struct WorldStructureDataItem {
    int Id = 0;            // `WorldName`
    std::string UpdateId;  // the content update to which the world belongs
    Int2 Size{0, 0};       // in cells
    LinearMatrix State;
    std::vector<WorldStructureDataTerritory> Territories;
    std::optional<::MapCharacteristic> MapCharacteristic;
    ::SpawnPointsData SpawnPointsData;

    /// Returns a cell of the ground by its place. Throws `std::out_of_range`.
    NodeLinearMatrix operator[](Int2 cell) const { return State[cell]; }
    void SizeAssignment(Int2 size) {
        Size = size;
        State = LinearMatrix(size);
    }
    static void Describe(auto& f) {
        using W = WorldStructureDataItem;
        f("Id", &W::Id);
        f("UpdateId", &W::UpdateId);
        f("Size", &W::Size);
        f("State", &W::State);
        f("Territories", &W::Territories);
        f("MapCharacteristic", &W::MapCharacteristic);
        f("SpawnPointsData", &W::SpawnPointsData);
    }
};
class WorldStructureModel final : public ScriptableObjectBase<WorldStructureDataItem, WorldStructureDataItem> {};
