#pragma once
#include "gamedata/units/shop_unit_data_model.h"
#include "ui/framework/fields/income_panels.h"

/// Chooses how the yields of a kind of building are shown: with their times, on one line, as a list or as bare icons.
class IncomeService {
public:
    explicit IncomeService(std::vector<BuildProfit> profit) : _profit(std::move(profit)) {}
    /// Reads from the shop what a kind of building yields at its first level; nothing when the shop does not know the
    /// building. `isMaxLevel` reads the top level instead, for an offer of a house at that level.
    explicit IncomeService(int sid, bool isMaxLevel = false);

    bool IsEmpty() const { return _profit.empty(); }
    IncomePanel::Params GetParams(bool isNeedTimeForTimeIncome) const;
    MaxLevelCraftIncome::Params GetMaxLevelCraftIncomeParams() const;

private:
    std::vector<BuildProfit> _profit;
};
