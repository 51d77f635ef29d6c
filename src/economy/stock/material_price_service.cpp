#include "economy/stock/material_price_service.h"

#include <fmt/format.h>

#include "economy/formulas/formula_keeper.h"
#include "foundation/lookups/admin_data_helper.h"

ScriptableIntInt MaterialPriceService::GetPrice(int sid, int count) const {
    const MaterialDataItem* material = AdminDataHelper::GetMaterialData(sid);
    const int coins = AdminDataHelper::WorldData().Constant.Coins;
    if (!material) return {coins, 0};
    const auto& [currency, firstCost] = material->FirstCost;
    // Rounds the price to seven digits, all that a `float` holds: ten times 0.7 must be 7 and not slightly more, which
    // would be rounded up.
    const double value = std::stod(fmt::format("{:.7g}", firstCost * float(count)));
    return {currency ? currency : coins, FormulaKeeper::GetSellPrice(value)};
}
