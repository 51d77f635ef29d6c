#pragma once
#include <algorithm>
#include <vector>

#include "save/save_object.h"

/// The record of the worlds that the player has opened and visited.
class WorldSaveData final : public SaveRecord<WorldSaveData> {
public:
    using Worlds = std::vector<WorldName>;

    /// The worlds in the order in which the player has opened them.
    const Worlds& OpenedWorlds() const { return _buyWorldParams.OpenedWorlds; }
    const Worlds& VisitedWorlds() const { return _visitedWorlds; }
    /// Adds a world to the opened ones. False when it is among them already.
    bool AddOpenedWorld(WorldName world) { return Add(_buyWorldParams.OpenedWorlds, world); }
    bool AddVisitedWorld(WorldName world) { return Add(_visitedWorlds, world); }

    std::string GetSaveKey() const override { return SaveKeys::User("WorldManager"); }
    static void Describe(auto& f) {
        f("BuyWorldParams", &WorldSaveData::_buyWorldParams);
        f("LastWorld", &WorldSaveData::_lastWorld);
        f("VisitedWorlds", &WorldSaveData::_visitedWorlds);
    }

private:
    struct Params {
        Worlds OpenedWorlds;
        static void Describe(auto& f) { f("OpenedWorlds", &Params::OpenedWorlds); }
    };
    bool Add(Worlds& worlds, WorldName world) {
        if (std::ranges::find(worlds, world) != worlds.end()) return false;
        worlds.push_back(world);
        SetDirty();
        return true;
    }

    Params _buyWorldParams;
    WorldName _lastWorld = WorldName::Undefined;  // never set; other versions expect the member
    Worlds _visitedWorlds;
};
