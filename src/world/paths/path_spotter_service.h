#pragma once
#include "engine/scene/routine.h"
#include "world/paths/path_search.h"

class UnitBase;

/// Makes up the workers' short ways to a building or a tree: each begins a few cells away, and ends at another cell
/// beside it.
namespace PathSpotterService {

struct PathQueueData {
    /// Asks for the ways of `count` workers to this unit.
    PathQueueData(const UnitBase& unit, int count, std::function<void(GridPath)> onCreatePathComplete);

    Int2 UnitInitialPosition;  // the cell diagonally before the unit
    Int2 UnitSize;
    int Radius = 6;  // steps of each path, where there is room
    int Count;
    /// Called `Count` times, each with the path of one worker: empty for one who finds no place beside the unit.
    std::function<void(GridPath)> OnCreatePathComplete;
};

/// Hands the paths out with short pauses, so that the workers don't march in step.
Routine PathFindForWorkers(PathQueueData queueData);
/// The cells along the unit's sides on which a worker can stand.
std::vector<Int2> EndAreaInitialize(const PathQueueData& queueData);

}  // namespace PathSpotterService
