#pragma once
#include <filesystem>

#include "gamedata/presentation/units_constructor_records.h"

/// Lists every unit with a picture of its own, from the design data, with English titles. Levels count as in the game:
/// 0 is the building site. `compositions` (groups of animations) are searched for plants' stages of growth.
UnitsConstructor::ConvertedData ReadUnitsCatalogue(const std::filesystem::path& sources,
                                                   const std::vector<CompositionData>& compositions);
