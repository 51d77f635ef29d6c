/*
 * Describes starting stocks as pairs of integers: one list for the account, and one for each world
 * named in `Stock`. The model hands out the whole record, and the caller picks the world.
 */
#pragma once
#include "gamedata/pairs.h"
#include "gamedata/scriptable_object_base.h"
#include "gamedata/world_name.h"

struct StartWorldDataStock {
    WorldName NameWorld = WorldName::Undefined;
    std::vector<ScriptableIntInt> StockData;
    static void Describe(auto& f) {
        f("NameWorld", &StartWorldDataStock::NameWorld);
        f("StockData", &StartWorldDataStock::StockData);
        // "_id" and "stock" are second names for the two fields above, and lead to the same
        // members.
        f("_id", &StartWorldDataStock::NameWorld, ByHand);
        f("stock", &StartWorldDataStock::StockData, ByHand);
    }
};
/// The materials that a new player has, in the account's stock and in that of each world.
struct StartStockData {
    std::vector<ScriptableIntInt> UserData;
    std::vector<StartWorldDataStock> Stock;
    static void Describe(auto& f) {
        f("UserData", &StartStockData::UserData);
        f("Stock", &StartStockData::Stock);
        f("Materials", &StartStockData::UserData, ByHand);
    }
};
class StartStockDataModel final : public ScriptableObjectBase<StartStockData, StartStockData> {
public:
    const StartStockData& Data() const { return _collection; }
};
