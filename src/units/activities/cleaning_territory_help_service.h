#pragma once
#include <vector>

#include "engine/core/ref.h"

class UnitBase;

/// Clears trees and rocks away at once, for bucks, when the player puts a building where they stand.
namespace CleaningTerritoryHelpService {

int GetPriceForClearUnits(const std::vector<Ref<UnitBase>>& units);
/// Clears the trees and rocks away, and puts their yield into the stock. The caller takes the price.
void ClearResource(const std::vector<Ref<UnitBase>>& units);

}  // namespace CleaningTerritoryHelpService
