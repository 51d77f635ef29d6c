#pragma once
#include "gamedata/economy/crafting_data_model.h"
#include "gamedata/economy/purchasing_data_model.h"

/// Prices in bucks by the design data's curves.
namespace PurchasingPriceService {

/// At least 1. `firstCost` is the basic price of one, for curves that follow it.
int GetPriceInDollars(const PurchasingDataItem& curve, int amount, float firstCost);

}  // namespace PurchasingPriceService

namespace CraftingFirstCostService {

/// The basic price of all that goes into a recipe.
int CalculateFirstCost(const CraftingDataItem& recipe);

}  // namespace CraftingFirstCostService

namespace CleaningTerritoryHelpService {

/// Bucks to clear resources at once that cover so many cells of the grid.
int GetPriceForClearCells(int cells);

}  // namespace CleaningTerritoryHelpService
