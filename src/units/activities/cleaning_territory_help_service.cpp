#include "units/activities/cleaning_territory_help_service.h"

#include "economy/formulas/purchasing_price_service.h"
#include "units/unit_base.h"

int CleaningTerritoryHelpService::GetPriceForClearUnits(const std::vector<Ref<UnitBase>>& units) {
    int cells = 0;
    for (const Ref<UnitBase>& unit : units)
        if (unit) cells += unit->ReplaceComponent->SquareCount();
    return GetPriceForClearCells(cells);
}

void CleaningTerritoryHelpService::ClearResource(const std::vector<Ref<UnitBase>>& units) {
    for (const Ref<UnitBase>& unit : units)
        if (unit && unit->CraftingActivity) unit->CraftingActivity->GiveReady();
}
