#pragma once
#include <filesystem>

#include "gamedata/presentation/units_constructor_records.h"

/// Every unit with a picture of its own, made of the design data, with English titles. The levels count as in the game:
/// 0 is the building site. `compositions` are those of the stages of plants.
UnitsConstructor::ConvertedData ReadUnitsCatalogue(const std::filesystem::path& sources,
                                                   const std::vector<CompositionData>& compositions);
