#pragma once
#include <vector>

#include "gamedata/presentation/units_constructor_records.h"

namespace UnitsConstructor::InfoService {

constexpr int NumberOfPlantLevels = 4;  // counted from 0, so a plant has five stages

/// Returns the types of composition (group of animations) that the unit has at its current level. Level 0, a building
/// site, has only that of its upgrade; the last level has none for an upgrade.
std::vector<int> CompositionTypesOf(const FullUnitData& unitData);

}  // namespace UnitsConstructor::InfoService
