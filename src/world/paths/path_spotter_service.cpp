/*
 * Makes short paths that end at the cells around a unit and hands them out one by one.
 * EndAreaInitialize gathers the ring of usable cells, GrowPath grows a path outwards from each of
 * them, and ChoosePaths shuffles, sorts and cuts the result to the wanted number.
 * PathFindForWorkers then passes each path to the callback, pausing after those that aren't empty.
 */
#include "world/paths/path_spotter_service.h"

#include <algorithm>
#include <array>

#include "engine/core/random.h"
#include "units/unit_base.h"
#include "world/grid_manager.h"

namespace {

using PathSpotterService::PathQueueData;

bool IsForWorkers(Int2 cell) {
    const GridNode* node = GridManager::ReadonlyNode(cell);
    return node && node->GetRule(MoveRule::IsForWorkers);
}

/// The steps by which a worker's path can leave a cell beside the unit, the best step first.
std::array<Int2, 5> StepsAway(const PathQueueData& request, Int2 cell) {
    // The side is read from the offset to the cell diagonally before the unit: y = 0 is the side
    // before it, y above the height the one after it, and x = 0 the left column. No step in a list
    // leads back towards the unit.
    const Int2 place = cell - request.UnitInitialPosition;
    if (place.y == 0) return {{{0, -1}, {-1, -1}, {1, -1}, {-1, 0}, {1, 0}}};
    if (place.y > request.UnitSize.y) return {{{0, 1}, {-1, 1}, {1, 1}, {-1, 0}, {1, 0}}};
    if (place.x == 0) return {{{-1, 0}, {-1, 1}, {-1, -1}, {0, 1}, {0, -1}}};
    return {{{1, 0}, {1, 1}, {1, -1}, {0, 1}, {0, -1}}};
}

/// Makes a worker's path to `end`, a cell beside the unit, from a few cells away.
GridPath GrowPath(const PathQueueData& request, const std::vector<Int2>& ring, Int2 end) {
    const auto steps = StepsAway(request, end);
    GridPath path{end};
    const auto isFree = [&](Int2 step) {
        const Int2 next = path.back() + step;
        // Keeping off the ring leaves the end cells of other workers free; keeping off the path
        // itself prevents loops.
        return IsForWorkers(next) && !std::ranges::count(ring, next) && !std::ranges::count(path, next);
    };
    // Six steps give seven cells with the end itself. Where no step is free, the path stays
    // shorter, down to the end cell alone.
    for (int i = 0; i < request.Radius; ++i) {
        const auto step = std::ranges::find_if(steps, isFree);
        if (step == steps.end()) break;
        path.push_back(path.back() + *step);
    }
    std::ranges::reverse(path);
    return path;
}

/// Chooses paths for `Count` workers: those of full length in a random order, then the longest of the others, then
/// empty ones.
std::vector<GridPath> ChoosePaths(const PathQueueData& request) {
    std::vector<Int2> ring = PathSpotterService::EndAreaInitialize(request);
    for (int i = int(ring.size()); i > 1; --i)
        std::swap(ring[std::size_t(i - 1)], ring[std::size_t(Random::Get().Int(0, i))]);
    std::vector<GridPath> paths;
    for (const Int2 cell : ring) paths.push_back(GrowPath(request, ring, cell));
    // With a radius of 6, paths of 6 and 7 cells rank equal, and the stable sort keeps their
    // shuffled order.
    std::ranges::stable_sort(paths, std::greater(),
                             [&](const GridPath& path) { return std::min(int(path.size()), request.Radius); });
    // A negative count would turn into a huge size without the lower bound of 0.
    paths.resize(std::size_t(std::max(0, request.Count)));
    return paths;
}

}  // namespace

// Without a ReplaceComponent the size is 0, which leaves the ring empty, so all the paths are
// empty.
PathQueueData::PathQueueData(const UnitBase& unit, int count, std::function<void(GridPath)> onCreatePathComplete)
    : UnitInitialPosition(unit.UnitData.Position() - 1),
      UnitSize(unit.ReplaceComponent ? unit.ReplaceComponent->UnitSize() : Int2(0)),
      Count(count),
      OnCreatePathComplete(std::move(onCreatePathComplete)) {}

std::vector<Int2> PathSpotterService::EndAreaInitialize(const PathQueueData& queueData) {
    // For a unit at (5, 5) of size (2, 3), before is (4, 4) and after is (7, 8). The loops then
    // visit 2 * (2 + 3) = 10 cells and leave out the corners.
    const Int2 before = queueData.UnitInitialPosition, after = before + queueData.UnitSize + 1;
    std::vector<Int2> ring;
    for (int y = after.y - 1; y > before.y; --y) ring.insert(ring.end(), {Int2(after.x, y), Int2(before.x, y)});
    for (int x = after.x - 1; x > before.x; --x) ring.insert(ring.end(), {Int2(x, after.y), Int2(x, before.y)});
    std::erase_if(ring, [](Int2 cell) { return !IsForWorkers(cell); });
    return ring;
}

Routine PathSpotterService::PathFindForWorkers(PathQueueData queueData) {
    std::vector<GridPath> paths = ChoosePaths(queueData);
    for (GridPath& path : paths) {
        // Must be read before the path is moved into the callback.
        const bool isWalked = !path.empty();
        queueData.OnCreatePathComplete(std::move(path));
        if (isWalked) co_await Seconds(Random::Get().Float(0.05f, 0.2f));
    }
}
