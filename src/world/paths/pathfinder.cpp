#include "world/paths/pathfinder.h"

#include <array>
#include <optional>

#include "engine/core/frame_slice.h"
#include "units/units_manager.h"
#include "world/grid_manager.h"

namespace {

/// Makes the test whether a cell can be walked on: it must allow `rule` and lie on open land. The test looks up only
/// once whether a zone is open.
PathSearch::IsUsable CellsThatAllow(MoveRule rule) {
    return [rule, zones = std::array<std::optional<bool>, 256>()](Int2 cell) mutable {
        const GridNode* node = GridManager::ReadonlyNode(cell);
        if (!node || !node->GetRule(rule)) return false;
        std::optional<bool>& isOpen = zones[node->ZoneId];
        if (!isOpen) isOpen = UnitsManager::GetZone.IsOpen(node->ZoneId);
        return *isOpen;
    };
}

}  // namespace

GridPath Pathfinder::GetPath(Int2 from, Int2 to, MoveRule rule) {
    return GridManager::Search().Find(from, to, CellsThatAllow(rule));
}

Routine Pathfinder::GetPath(Int2 from, Int2 to, MoveRule rule, std::function<void(GridPath)> pathCallback) {
    PathSearch search(GridManager::Size());
    search.Begin(from, to, CellsThatAllow(rule));
    FrameSlice slice(0.01);
    while (search.Step())
        if (slice.IsOver()) co_await NextFrame();
    GridPath way = search.Way();
    if (!way.empty()) way.insert(way.begin(), from);
    pathCallback(std::move(way));
}
