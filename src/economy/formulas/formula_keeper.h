#pragma once

/// The named formulas of the design data. They throw `std::out_of_range` when the data has none of the name.
namespace FormulaKeeper {

/// Bucks to end now what would take so long. Free during a tutorial, and never below 0.
int GetPriceForSpeedUp(double seconds);
/// `firstCost`: of the whole amount that is sold.
int GetSellPrice(double firstCost);
/// `expRatio`: of the price curve of what is made.
int GetExperienceCraft(double craftingSeconds, double expRatio);
int GetDeliveryCost(int materials, double distance, double factor);
int GetDeliveryCostDonate(int materials, double distance);
int GetDeliveryDuration(int materials, double distance, double factor);

}  // namespace FormulaKeeper
