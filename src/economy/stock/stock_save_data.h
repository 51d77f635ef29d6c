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

/// What the player owns in one world. It stays that world's record while the game already prepares the next one.
class StockSaveDataWorld final : public SaveRecord<StockSaveDataWorld> {
public:
    static constexpr int FirstCells = 4;

    OrderedMap<int, int> StockMaterials;   // amounts by sid
    int StockVolumeMaterials = 0;          // older versions counted here
    int CountAvailableCells = FirstCells;  // bought places for buildings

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

/// The two tables of the stock as one. A material's design data says in which of them its amount lives; what has none
/// is never there.
class StockSaveContainer {
public:
    StockSaveDataUser UserData;
    StockSaveDataWorld WorldData;

    int operator[](int sid) const;
    /// For transactions and capacities only: nobody hears of it.
    void Set(int sid, int amount);
    void Remove(int sid);

    /// Reads the stored record, or begins with what a new player has.
    void LoadUserData();
    void LoadWorldData();

    /// All amounts. Where both tables have one, it is the world's.
    OrderedMap<int, int> All() const;
};
