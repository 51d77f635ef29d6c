#include "economy/stock/material_price_service.h"

#include <fmt/format.h>

#include "economy/formulas/formula_keeper.h"
#include "foundation/lookups/admin_data_helper.h"

ScriptableIntInt MaterialPriceService::GetPrice(int sid, int count) const {
    const MaterialDataItem* material = AdminDataHelper::GetMaterialData(sid);
    const int coins = AdminDataHelper::WorldData().Constant.Coins;
    if (!material) return {coins, 0};
    const auto& [currency, firstCost] = material->FirstCost;
    // In seven digits, all that such a number has: 0.7 ten times is 7, and no hair above it that is rounded up.
    const double value = std::stod(fmt::format("{:.7g}", firstCost * float(count)));
    return {currency ? currency : coins, FormulaKeeper::GetSellPrice(value)};
}
