/*
 * Computes prices from curves and recipes in `float`, and turns them into whole numbers through
 * `Truncated`.
 */
#include "economy/formulas/purchasing_price_service.h"

#include <cmath>
#include <limits>

#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/design_data.h"

namespace {
/// Cuts off the decimals of a price, and limits it to what an `int` can hold.
int Truncated(float value) {
    using Limits = std::numeric_limits<int>;
    // NaN fails both comparisons below and would reach the cast, which is undefined for it.
    if (std::isnan(value)) return 0;
    // `float(Limits::max())` rounds up to 2147483648, so equality must be caught as well.
    if (value >= float(Limits::max())) return Limits::max();
    return value <= float(Limits::min()) ? Limits::min() : int(value);
}
}  // namespace

int PurchasingPriceService::GetPriceInDollars(const PurchasingDataItem& curve, int amount, float firstCost) {
    constexpr float Coefficient = 5;
    // Binds by position, so the order of the members in `PurchasingDataItem` matters.
    const auto& [id, title, type, k, a, b, c, d, expRatio] = curve;
    const float x = float(amount);
    // Stays the price if the curve's type is none of those below.
    float price = Coefficient * x;
    switch (type) {  // in single precision, in which players' prices have always been computed
        case TemplateType::Power:
            price = k * Coefficient * (a * std::pow(x, b));
            break;
        case TemplateType::Quadratic:
            price = k * Coefficient * (c + (a * x * x + b * x));
            break;
        case TemplateType::Coefficient:
            price = k * Coefficient * x;
            break;
        case TemplateType::Cubic:
            price = k * Coefficient * (d + (a * x * x * x + b * x * x + c * x));
            break;
        case TemplateType::FirstCost:
            price = k * firstCost * x;
            break;
    }
    const int whole = Truncated(price);
    // Zero and negative prices become 1, too.
    return whole < 2 ? 1 : whole;
}

int CraftingFirstCostService::CalculateFirstCost(const CraftingDataItem& recipe) {
    float cost = 0;
    for (const auto& [sid, amount] : recipe.Formula) {
        const MaterialDataItem* material = AdminDataHelper::GetMaterialData(sid);
        // A coin costs 1 apiece; a sid without material data adds nothing.
        cost += float(amount) * (AdminDataHelper::IsCoin(sid) ? 1 : material ? material->FirstCost.Count : 0);
    }
    return Truncated(cost);
}

int CleaningTerritoryHelpService::GetPriceForClearCells(int cells) {
    constexpr int PurchasingModelClearId = 11;
    // Drops the remainder: 7 cells are charged as one block, and fewer than 4 cost nothing.
    const int blocks = cells / 4;
    const auto* curves = PointerHelper::LoadModel<PurchasingDataModel>();
    if (!blocks || !curves) return 0;
    return PurchasingPriceService::GetPriceInDollars(curves->GetItem(PurchasingModelClearId), blocks, 0);
}
