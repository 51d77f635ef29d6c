/*
 * Turns what a building provides into an amount of one material and books it in the stock. Adding
 * and removing go through transactions, while the reset writes straight to the stock container.
 * Additions pile up on what is already there, so a recount of a world's buildings has to start
 * with the reset, or they would count twice.
 */
#include "economy/stock/capacity_service.h"

#include <algorithm>

#include "economy/stock/stock_manager.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/lookups/admin_data_helper.h"
#include "units/unit_kinds.h"
#include "units/workers/techno_manager.h"

namespace {

/// What a building provides to the city, such as room in the stock, and how much; empty for most buildings.
ScriptableIntInt CapacityOf(const UnitBase& unit, bool isNeedDelta) {
    const int amount = unit.GetCapacityAmount(isNeedDelta);
    switch (unit.Kind().Capacity) {
        case UnitCapacity::Volume:
            return {StockManager::Volume, amount};
        case UnitCapacity::Workers:
            return {StockManager::Workers, amount};
        case UnitCapacity::Happiness:
            return {AdminDataHelper::WorldData().Constant.Happiness, amount};
        case UnitCapacity::None:
            return {};
    }
    return {};
}

bool IsBuilt(const UnitBase& unit) {
    return unit.UnitAdminData && !unit.UnitAdminData->IsFoundation();
}

}  // namespace

void CapacityService::AddCapacity(const UnitBase& unit, NewCapacity reason) {
    if (PlayState::IsVisitingFriend() || !IsBuilt(unit)) return;
    if (!unit.ReplaceComponent || unit.ReplaceComponent->OnUndiscoveredTerritory()) return;
    // A loaded building brings its full amount, an upgraded one only the difference, because its
    // earlier amount is already in the sums.
    const ScriptableIntInt capacity = CapacityOf(unit, reason == NewCapacity::Upgraded);
    if (capacity.Value == 0) return;

    Transaction transaction{.Materials = {capacity}, .IsNeedVerificate = false};
    // Loaded buildings skip this block, so the screen shows nothing and `TechnoManager` is not
    // called.
    if (reason != NewCapacity::Loaded) {
        if (capacity.Key != StockManager::Volume) transaction.RewardParams = unit.RewardParams();
        if (capacity.Key == StockManager::Workers)
            transaction.Materials.front().Value = TechnoManager::OnAddedCapacity(capacity.Value);
    }
    _transaction.Add(transaction);
}

void CapacityService::RemoveCapacity(const UnitBase& unit) {
    if (!IsBuilt(unit)) return;
    ScriptableIntInt capacity = CapacityOf(unit, false);
    if (capacity.Key == StockManager::Workers) {
        // Reports the full capacity before it is cut down: for a building of 3 workers with 1
        // idle, `TechnoManager` gets 3 and the stock loses 1.
        TechnoManager::OnRemovedCapacity(capacity.Value);
        // Takes only a removed building's idle workers out of the stock. Busy workers are not in the stock, and leave
        // the city when their job ends.
        capacity.Value = std::min(capacity.Value, _stock[StockManager::Workers]);
    }
    if (capacity.Value > 0) std::ignore = _transaction.Remove({.Materials = {capacity}, .IsNeedVerificate = false});
}

void CapacityService::ClearCapacities() {
    const WorldCharacteristicDataConstant& world = AdminDataHelper::WorldData().Constant;
    // Workers restart from the default count instead of 0, so those from buildings come on top.
    _stock.Set(StockManager::Workers, world.DefaultTechnoCount);
    _stock.Set(StockManager::Volume, 0);
    _stock.Set(world.Happiness, 0);
    StockManager::Levels().Happiness().RecalculateLevel();
}
