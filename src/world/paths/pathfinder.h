#pragma once
#include "engine/scene/routine.h"
#include "units/unit_replace.h"
#include "world/paths/path_search.h"

/// Finds the ways of those who walk across the land, not along roads: over open zones, on cells that allow the rule.
namespace Pathfinder {

/// From the first step to `to`. Empty when `to` cannot be reached, or is `from`.
GridPath GetPath(Int2 from, Int2 to, MoveRule rule);
/// The same over several frames. This way begins with `from`.
Routine GetPath(Int2 from, Int2 to, MoveRule rule, std::function<void(GridPath)> pathCallback);

}  // namespace Pathfinder
