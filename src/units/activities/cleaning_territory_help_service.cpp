/*
 * Prices and carries out the immediate clearing of resources under a building site, with one sum
 * for the whole group.
 */
#include "units/activities/cleaning_territory_help_service.h"

#include "economy/formulas/purchasing_price_service.h"
#include "units/activities/resource_crafting_activity.h"
#include "units/unit_base.h"

namespace {
/// True when clearing the tree or rock away has been paid for already.
bool IsPaid(const UnitBase& unit) {
    // The cast gives null for a unit without such an activity, which then counts as unpaid.
    const auto* activity = dynamic_cast<const ResourceCraftingActivity*>(unit.CraftingActivity.get());
    return activity && activity->IsOrdered();
}
}  // namespace

int CleaningTerritoryHelpService::GetPriceForClearUnits(const std::vector<Ref<UnitBase>>& units) {
    int cells = 0;
    for (const Ref<UnitBase>& unit : units)
        if (unit && !IsPaid(*unit)) cells += unit->ReplaceComponent->SquareCount();
    return GetPriceForClearCells(cells);
}

void CleaningTerritoryHelpService::ClearResource(const std::vector<Ref<UnitBase>>& units) {
    // Calls GiveReady directly, with no check of state or price; empty references are skipped.
    for (const Ref<UnitBase>& unit : units)
        if (unit && unit->CraftingActivity) unit->CraftingActivity->GiveReady();
}
