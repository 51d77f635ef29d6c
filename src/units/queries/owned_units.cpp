#include "units/queries/owned_units.h"

#include <algorithm>

#include "units/units_manager.h"

std::vector<const UnitData*> OwnedUnits(const std::vector<int>& kinds) {
    std::vector<const UnitData*> owned;
    for (const UnitData* unit : UnitsManager::GetStockUnits())
        if (std::ranges::count(kinds, unit->SId()) > 0) owned.push_back(unit);
    for (const int kind : kinds)
        for (const UnitBase* unit : UnitsManager::GetMany.ByZoneState(kind, true))
            if (!UnitsManager::GetUnitDataFromStockById(unit->UnitData.Id())) owned.push_back(&unit->UnitData);
    return owned;
}
