#pragma once
#include "engine/scene/routine.h"
#include "units/unit_replace.h"
#include "world/paths/path_search.h"

/// Finds the ways of workers and others who walk across the land, not along roads: over open zones, on cells that the
/// given `MoveRule` allows.
namespace Pathfinder {

/// Finds the way to `to`, from the first step after `from`. Empty when `to` cannot be reached, or is `from`.
GridPath GetPath(Int2 from, Int2 to, MoveRule rule);
/// Finds a way over several frames, and hands it to `pathCallback`. This way begins with `from` itself.
Routine GetPath(Int2 from, Int2 to, MoveRule rule, std::function<void(GridPath)> pathCallback);

}  // namespace Pathfinder
