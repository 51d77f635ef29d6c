#pragma once
#include "gamedata/economy/crafting_data_model.h"
#include "gamedata/economy/purchasing_data_model.h"

/// Works out prices in bucks, by the price curves of the design data.
namespace PurchasingPriceService {

/// The price in bucks of an amount of goods by this curve, at least 1. `firstCost` is the basic price of a single
/// piece, which only curves of the type `FirstCost` use.
int GetPriceInDollars(const PurchasingDataItem& curve, int amount, float firstCost);

}  // namespace PurchasingPriceService

namespace CraftingFirstCostService {

/// The basic price of all that goes into a recipe.
int CalculateFirstCost(const CraftingDataItem& recipe);

}  // namespace CraftingFirstCostService

namespace CleaningTerritoryHelpService {

/// The price in bucks of clearing at once the trees and rocks that cover this many cells of the grid.
int GetPriceForClearCells(int cells);

}  // namespace CleaningTerritoryHelpService
