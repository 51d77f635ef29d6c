#pragma once
#include <string>

#include "engine/core/geometry.h"

class UnitBase;

/// Tells the player why something cannot stand at a place that he has chosen.
namespace Obstacles {

/// The words rise from the middle of the place.
void Tell(Int2 cell, Int2 size, const std::string& reason);

/// Why the ground itself refuses; empty where the land is open.
std::string ReasonOfGround(Int2 cell, Int2 size);
std::string ReasonOf(const UnitBase& unitInTheWay);

}  // namespace Obstacles
