#pragma once

/// The named formulas of the design data. All throw `std::out_of_range` when the design data lacks the formula.
namespace FormulaKeeper {

/// The price in bucks of ending a wait at once. Free when the wait is over, and during the main tutorial.
int GetPriceForSpeedUp(double seconds);
/// The price for selling materials. `firstCost` is the basic price of the whole amount.
int GetSellPrice(double firstCost);
/// The experience for crafting something. `expRatio` comes from the product's price curve.
int GetExperienceCraft(double craftingSeconds, double expRatio);
int GetDeliveryCost(int materials, double distance, double factor);
int GetDeliveryCostDonate(int materials, double distance);
int GetDeliveryDuration(int materials, double distance, double factor);

}  // namespace FormulaKeeper
