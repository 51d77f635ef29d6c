#pragma once

/// The named formulas of the design data. They throw `std::out_of_range` when the data has none of the name.
namespace FormulaKeeper {

/// The price of a wait: bucks to end now what would take so long. Free once it is over, and during a tutorial.
int GetPriceForSpeedUp(double seconds);
/// `firstCost`: of the whole amount that is sold.
int GetSellPrice(double firstCost);
/// `expRatio`: of the price curve of what is made.
int GetExperienceCraft(double craftingSeconds, double expRatio);
int GetDeliveryCost(int materials, double distance, double factor);
int GetDeliveryCostDonate(int materials, double distance);
int GetDeliveryDuration(int materials, double distance, double factor);

}  // namespace FormulaKeeper
