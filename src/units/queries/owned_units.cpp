/*
 * Gathers unit records from the stock and from open land, and tells which events can change that
 * list. Stock records come first, then those from the map, kind by kind.
 */
#include "units/queries/owned_units.h"

#include <algorithm>

#include "economy/events/event_records.h"
#include "foundation/lookups/admin_data_helper.h"
#include "units/units_manager.h"

std::vector<const UnitData*> OwnedUnits(const std::vector<int>& kinds) {
    std::vector<const UnitData*> owned;
    for (const UnitData* unit : UnitsManager::GetStockUnits())
        if (std::ranges::count(kinds, unit->SId()) > 0) owned.push_back(unit);
    // A unit whose id is found in the stock was added by the loop above, so it is skipped here.
    for (const int kind : kinds)
        for (const UnitBase* unit : UnitsManager::GetMany.ByZoneState(kind, true))
            if (!UnitsManager::GetUnitDataFromStockById(unit->UnitData.Id())) owned.push_back(&unit->UnitData);
    return owned;
}

bool ChangesOwnedUnits(const EventData& event) {
    using enum EventType;
    // Only `AddToStock` has its data read as this type; for other events `added` stays null.
    const auto* added = event.Event == AddToStock ? event.As<StockAddEventData>() : nullptr;
    return event.Event == ConfirmUnitReplaceFromStock || event.Event == BuyFromShop || event.Event == ReadyUpgrade ||
           (added && AdminDataHelper::IsUnit(added->Sid));
}
