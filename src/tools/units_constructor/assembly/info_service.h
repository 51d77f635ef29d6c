#pragma once
#include <vector>

#include "gamedata/presentation/units_constructor_records.h"

namespace UnitsConstructor::InfoService {

constexpr int NumberOfPlantLevels = 4;  // from 0 on, so a plant has five stages

/// Which compositions the unit has at its current level. The first one is only built up, and the last one is never
/// left.
std::vector<int> CompositionTypesOf(const FullUnitData& unitData);

}  // namespace UnitsConstructor::InfoService
