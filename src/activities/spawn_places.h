#pragma once
#include <algorithm>
#include <ranges>

#include "engine/core/random.h"
#include "foundation/lookups/direction_helper.h"
#include "world/grid_manager.h"

/// Helps animals and the map's animated scenes to find a place.
namespace SpawnPlaces {

/// The building or other unit on a cell, null for an empty cell and outside the grid.
inline const UnitBase* UnitOn(Int2 cell) {
    const GridNode* node = GridManager::ReadonlyNode(cell);
    return node ? node->UnitBase.Get() : nullptr;
}

/// Whether a unit on one of the eight cells around `cell` meets the condition.
template <class Condition>
bool HasNeighbour(Int2 cell, Condition holds) {
    return std::ranges::any_of(DirectionHelper::Directions, [&](const DirectionHelper::Way& way) {
        const UnitBase* unit = UnitOn(cell + way.Step);
        return unit && holds(*unit);
    });
}

/// Any of the items that meet the condition, chosen by chance; null when none does.
template <class Items, class Condition>
auto* PickAmong(Items& items, RandomSource& chance, Condition holds) {
    auto fitting = items | std::views::filter(holds);
    const auto count = int(std::ranges::distance(fitting));
    return count ? &*std::ranges::next(fitting.begin(), chance.Int(0, count)) : nullptr;
}

/// The drawing order of what stands on a cell: nearer things are drawn over those behind them.
constexpr int SortingOrderOf(Int2 cell) {
    return (cell.x + cell.y) * 20;
}

}  // namespace SpawnPlaces
