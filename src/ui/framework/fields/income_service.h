#pragma once
#include "gamedata/units/shop_unit_data_model.h"
#include "ui/framework/fields/income_panels.h"

/// Chooses how the yields of a kind of building are shown: with their times, on one line, as a list or as bare icons.
class IncomeService {
public:
    explicit IncomeService(std::vector<BuildProfit> profit) : _profit(std::move(profit)) {}
    /// What the shop says of that kind; nothing when the shop does not know it.
    explicit IncomeService(int sid);

    bool IsEmpty() const { return _profit.empty(); }
    IncomePanel::Params GetParams(bool isNeedTimeForTimeIncome) const;
    MaxLevelCraftIncome::Params GetMaxLevelCraftIncomeParams() const;

private:
    std::vector<BuildProfit> _profit;
};
