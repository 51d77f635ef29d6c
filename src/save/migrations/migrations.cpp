/*
 * Rewrites stored records in place, one function for each change of form. The table at the end
 * pairs functions with versions, and the caller runs those newer than the save. Both stock
 * conversions look for the old form before they write, so a second run changes nothing.
 */
#include "save/migrations/migrations.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "economy/stock/stock_save_data.h"
#include "engine/core/log.h"
#include "engine/store/store.h"
#include "save/save_system.h"

namespace {

/// Materials were once objects, {"IsFavourite": true, "Count": 3}; now they are counts, and the favourites a list.
void ConvertFavorites(const std::string& key) {
    if (!SaveSystem::Has(key)) return;
    // The only write comes after all parsing, so an exception leaves the stored text as it was.
    try {
        Json stock = ParseJson(SaveSystem::ReadText(key));
        bool isOld = false;
        for (auto& [sid, material] : stock.at("StockMaterials").items()) {
            if (!material.is_object()) continue;
            isOld = true;
            // Both fields are read before the count replaces the object: sid "12" from the example
            // above becomes 3, and 12 joins `FavoriteSids`.
            const int count = material.value("Count", 0);
            if (material.value("IsFavourite", false)) stock["FavoriteSids"].push_back(std::stoi(sid));
            material = count;
        }
        if (!isOld) return;
        Log::Info("{} Migrate to {}", key, stock.dump());
        SaveSystem::WriteText(key, stock.dump());
    } catch (const std::exception& e) {
        Log::Warning("Unsuccessful Migration - {}", e.what());
    }
}
void StockManagerIsFavoriteMigration() {
    ConvertFavorites(SaveKeys::User("StockManager"));
    for (const auto& [name, world] : NamesOf<WorldName>()) ConvertFavorites(SaveKeys::World("StockManager", world));
}

bool IsAvatar(int sid) {
    // Both ends belong to a range: 3656 and 3658 are avatars, 3657 is not.
    constexpr std::pair<int, int> avatars[] = {{3638, 3656}, {3658, 3659}, {5393, 5407}, {5409, 5410}, {5692, 5695}};
    return std::ranges::any_of(avatars, [&](const auto& range) { return range.first <= sid && sid <= range.second; });
}

/// Pictures for the player's profile were once counted in the stock of the world where they were won; now all worlds
/// share them.
void StockManagerIconsMigration() {
    StockSaveDataUser user;
    // Without a readable player record the pictures stay in their worlds.
    if (!SaveSystem::Has(user.GetSaveKey()) || !SaveSystem::LoadObject(user.GetSaveKey(), user)) return;
    bool hasMoved = false;
    for (const auto& [name, world] : NamesOf<WorldName>()) {
        StockSaveDataWorld stock(world);
        if (!SaveSystem::Has(stock.GetSaveKey()) || !SaveSystem::LoadObject(stock.GetSaveKey(), stock)) continue;
        OrderedMap<int, int> left;
        for (const auto& [sid, count] : stock.StockMaterials) {
            if (!IsAvatar(sid)) {
                left[sid] = count;
                continue;
            }
            // Counts add up: 1 from one world and 2 from another give 3, and each world regains as
            // many cells as it gives up pictures.
            user.StockMaterials[sid] += count;
            stock.CountAvailableCells += count;
        }
        if (left == stock.StockMaterials) continue;
        stock.StockMaterials = std::move(left);
        SaveSystem::SaveObject(stock);
        hasMoved = true;
    }
    if (hasMoved) SaveSystem::SaveObject(user);
}

void RoadMapSaveMigration() {
    Store::Get().Delete(SaveKeys::User("RoadMapManager"));
}

}  // namespace

const std::vector<Migration>& Migrations() {
    // The order matters: the icons step reads materials as plain counts, which the first step
    // produces. A save of 15.0 runs only the last entry.
    static const std::vector<Migration> migrations{{"3.0.0", StockManagerIsFavoriteMigration},
                                                   {"15.0.0", StockManagerIconsMigration},
                                                   {"15.9.0", RoadMapSaveMigration}};
    return migrations;
}
