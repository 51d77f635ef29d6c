#pragma once
#include "save/save_object.h"

/// What the player owns in all worlds.
class StockSaveDataUser final : public SaveRecord<StockSaveDataUser> {
public:
    OrderedMap<int, int> StockMaterials;        // amounts by sid
    std::vector<int> FavoriteSids;              // marked in the stock's window
    std::vector<int> NewCustomProfileElements;  // avatars, frames and banners that the player has not seen yet

    using SaveRecord::SetDirty;
    std::string GetSaveKey() const override { return SaveKeys::User("StockManager"); }
    static void Describe(auto& f) {
        using S = StockSaveDataUser;
        f("StockMaterials", &S::StockMaterials);
        f("FavoriteSids", &S::FavoriteSids);
        f("NewCustomProfileElements", &S::NewCustomProfileElements);
    }
};

/// What the player owns in one world. The record remembers its world, to be stored under the right key even when the
/// game has already switched to the next world.
class StockSaveDataWorld final : public SaveRecord<StockSaveDataWorld> {
public:
    static constexpr int FirstCells = 4;

    OrderedMap<int, int> StockMaterials;   // amounts by sid
    int StockVolumeMaterials = 0;          // unused: older versions counted here
    int CountAvailableCells = FirstCells;  // places for buildings in the stock

    explicit StockSaveDataWorld(WorldName world = WorldName::Undefined) : _world(world) {}
    using SaveRecord::SetDirty;
    std::string GetSaveKey() const override { return SaveKeys::World("StockManager", _world); }
    static void Describe(auto& f) {
        using S = StockSaveDataWorld;
        f("StockMaterials", &S::StockMaterials);
        f("StockVolumeMaterials", &S::StockVolumeMaterials);
        f("CountAvailableCells", &S::CountAvailableCells);
    }

private:
    WorldName _world;
};

/// Joins the stock's two tables of amounts: one for all worlds, one for the current world. A material's design data
/// says which table holds it; without design data it is in neither.
class StockSaveContainer {
public:
    StockSaveDataUser UserData;
    StockSaveDataWorld WorldData;

    int operator[](int sid) const;
    /// Sets a material's amount without publishing any event: only for transactions and for what buildings provide.
    void Set(int sid, int amount);
    void Remove(int sid);

    /// Reads the stored record, or begins with what a new player has.
    void LoadUserData();
    void LoadWorldData();

    /// The amounts of all materials by sid; the current world's table wins over that for all worlds.
    OrderedMap<int, int> All() const;
};
