#pragma once
#include "gamedata/economy/crafting_data_model.h"
#include "gamedata/economy/purchasing_data_model.h"

/// Works out prices in bucks, by the price curves of the design data.
namespace PurchasingPriceService {

/// The price in bucks of some goods, at least 1. `firstCost`, the basic price of one piece, counts only in curves of
/// the type `FirstCost`.
int GetPriceInDollars(const PurchasingDataItem& curve, int amount, float firstCost);

}  // namespace PurchasingPriceService

namespace CraftingFirstCostService {

/// The basic price of all that goes into a recipe.
int CalculateFirstCost(const CraftingDataItem& recipe);

}  // namespace CraftingFirstCostService

namespace CleaningTerritoryHelpService {

/// The price in bucks of clearing the trees and rocks on this many cells of the grid at once.
int GetPriceForClearCells(int cells);

}  // namespace CleaningTerritoryHelpService
