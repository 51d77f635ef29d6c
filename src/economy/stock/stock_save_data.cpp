/*
 * Routes each amount to the user's or the world's table according to the material's design data,
 * and fills both tables from stored records or from the start stock. Reading, setting and loading
 * use the same two records, and changes mark the record concerned as changed so that it gets
 * saved.
 */
#include "economy/stock/stock_save_data.h"

#include "engine/core/log.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/design_data.h"
#include "gamedata/economy/start_stock_data_model.h"
#include "save/save_system.h"

namespace {

void Fill(OrderedMap<int, int>& table, const std::vector<ScriptableIntInt>& start) {
    for (const auto& [sid, amount] : start) {
        // The first entry for a sid wins: 50 and then 20 of the same material leave 50 and an
        // error in the log.
        if (table.Contains(sid))
            Log::Error("Duplicate materials in start user stock {}", sid);
        else
            table[sid] = amount;
    }
}

const StartStockData* StartStock() {
    const auto* model = PointerHelper::LoadModel<StartStockDataModel>();
    return model ? &model->Data() : nullptr;
}

}  // namespace

int StockSaveContainer::operator[](int sid) const {
    const MaterialDataItem* material = AdminDataHelper::GetMaterialData(sid);
    // A material without design data reads as 0, and `Set` ignores it.
    if (!material) return 0;
    return (material->ForGlobalStock ? UserData.StockMaterials : WorldData.StockMaterials).Get(sid);
}

void StockSaveContainer::Set(int sid, int amount) {
    const MaterialDataItem* material = AdminDataHelper::GetMaterialData(sid);
    if (!material) return;
    auto& table = material->ForGlobalStock ? UserData.StockMaterials : WorldData.StockMaterials;
    // An existing entry is overwritten even with 0, but a 0 never creates one, so resetting an
    // absent material does not lengthen the table.
    if (int* entry = table.Find(sid))
        *entry = amount;
    else if (amount != 0)
        table[sid] = amount;
    material->ForGlobalStock ? UserData.SetDirty() : WorldData.SetDirty();
}

void StockSaveContainer::Remove(int sid) {
    // Tries both tables without asking for design data, so it also clears sids that no longer have
    // any.
    if (UserData.StockMaterials.Remove(sid)) UserData.SetDirty();
    if (WorldData.StockMaterials.Remove(sid)) WorldData.SetDirty();
}

// A stock without a stored record begins as that of a new player: what was in memory belonged to another account or
// world.

void StockSaveContainer::LoadUserData() {
    UserData = {};
    const std::string key = UserData.GetSaveKey();
    if (SaveSystem::Has(key) && SaveSystem::LoadObject(key, UserData)) return;
    if (const StartStockData* start = StartStock()) Fill(UserData.StockMaterials, start->UserData);
}

void StockSaveContainer::LoadWorldData() {
    const WorldName world = SaveSystem::CurrentWorld();
    // The record needs its world before the key is built, because the key depends on it.
    WorldData = StockSaveDataWorld(world);
    const std::string key = WorldData.GetSaveKey();
    if (SaveSystem::Has(key) && SaveSystem::LoadObject(key, WorldData)) return;
    WorldData = StockSaveDataWorld(world);  // a failed reading has made the record forget its world
    if (const StartStockData* start = StartStock()) {
        // A world without a start stock of its own begins empty.
        for (const StartWorldDataStock& stock : start->Stock)
            if (stock.NameWorld == world) return Fill(WorldData.StockMaterials, stock.StockData);
    }
}

OrderedMap<int, int> StockSaveContainer::All() const {
    // Starts from the world's table and fills in the sids it lacks: with 7 there and 3 in the
    // user's table, the result is 7, not 10.
    OrderedMap<int, int> all = WorldData.StockMaterials;
    for (const auto& [sid, amount] : UserData.StockMaterials)
        if (!all.Contains(sid)) all[sid] = amount;
    return all;
}
