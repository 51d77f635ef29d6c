#pragma once
#include "gamedata/names.h"
#include "gamedata/scriptable_object_base.h"

// Things that appear on the map now and then: a whale, a balloon.

struct MapAnimationLoopData {
    int Time = 0;  // seconds
    static void Describe(auto& f) { f("Time", &MapAnimationLoopData::Time); }
};
struct MapAnimationIdleParams {
    int Index = 0, LoopCount = 0;  // which idle animation, and how often it is played
    static void Describe(auto& f) {
        f("Index", &MapAnimationIdleParams::Index);
        f("LoopCount", &MapAnimationIdleParams::LoopCount);
    }
};
struct MapAnimationTypes {
    bool IsHaveSpawn = false, IsHaveDeSpawn = false;  // true when there are animations for appearing and leaving
    std::vector<MapAnimationIdleParams> Idles;
    static void Describe(auto& f) {
        using T = MapAnimationTypes;
        f("IsHaveSpawn", &T::IsHaveSpawn);
        f("IsHaveDeSpawn", &T::IsHaveDeSpawn);
        f("Idles", &T::Idles, RowsOrObject);
    }
};
struct MapAnimationSpawnParams {
    int Interval = 0;         // seconds until it appears again
    std::vector<int> Worlds;  // `WorldName`s
    static void Describe(auto& f) {
        f("Interval", &MapAnimationSpawnParams::Interval);
        f("Worlds", &MapAnimationSpawnParams::Worlds, NamesWorld);
    }
};
struct MapAnimationDataItem {
    int Id = 0;
    bool Enabled = false;
    std::string Title;
    bool IsLooped = false;
    MapAnimationLoopData Loop;
    MapAnimationTypes Animation;
    MapAnimationSpawnParams SpawnParams;
    static void Describe(auto& f) {
        using M = MapAnimationDataItem;
        f("_id", &M::Id);
        f("Enabled", &M::Enabled);
        f("Title", &M::Title);
        f("IsLooped", &M::IsLooped);
        f("Loop", &M::Loop);
        f("Animation", &M::Animation);
        f("SpawnParams", &M::SpawnParams);
    }
};
struct MapAnimationData {
    std::vector<MapAnimationDataItem> MapAnimation;
    static void Describe(auto& f) { f("MapAnimation", &MapAnimationData::MapAnimation); }
};
class MapAnimationModel final : public ScriptableObjectBase<MapAnimationData, MapAnimationData> {};
