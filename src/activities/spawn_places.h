#pragma once
#include <algorithm>
#include <ranges>

#include "engine/core/random.h"
#include "foundation/lookups/direction_helper.h"
#include "world/grid_manager.h"

/// What animals and the map's scenes share when they look for a place.
namespace SpawnPlaces {

/// Null for an empty cell, and outside the grid.
inline const UnitBase* UnitOn(Int2 cell) {
    const GridNode* node = GridManager::ReadonlyNode(cell);
    return node ? node->UnitBase.Get() : nullptr;
}

/// Whether a unit on one of the eight cells around meets the condition.
template <class Condition>
bool HasNeighbour(Int2 cell, Condition holds) {
    return std::ranges::any_of(DirectionHelper::Directions, [&](const DirectionHelper::Way& way) {
        const UnitBase* unit = UnitOn(cell + way.Step);
        return unit && holds(*unit);
    });
}

/// Any one of the items that meet the condition; null when none does.
template <class Items, class Condition>
auto* PickAmong(Items& items, RandomSource& chance, Condition holds) {
    auto fitting = items | std::views::filter(holds);
    const auto count = int(std::ranges::distance(fitting));
    return count ? &*std::ranges::next(fitting.begin(), chance.Int(0, count)) : nullptr;
}

/// In front of what stands behind the cell, and behind what stands before it.
constexpr int SortingOrderOf(Int2 cell) {
    return (cell.x + cell.y) * 20;
}

}  // namespace SpawnPlaces
