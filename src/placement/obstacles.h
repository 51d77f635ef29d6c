#pragma once
#include <string>

#include "engine/core/geometry.h"

class UnitBase;

/// Tells the player why something cannot stand at the chosen place.
namespace Obstacles {

/// Shows why the chosen place does not suit, as a text that rises from its middle.
void Tell(Int2 cell, Int2 size, const std::string& reason);

/// Why the ground of a place can have no building; empty where the land is open.
std::string ReasonOfGround(Int2 cell, Int2 size);
std::string ReasonOf(const UnitBase& unitInTheWay);

}  // namespace Obstacles
