#pragma once
#include "gamedata/presentation/units_constructor_records.h"

/// What of a unit the stage shows at a level.
namespace UnitsConstructor::UnitDataHelper {

/// Looks the pictures of all levels up, once. Levels without a picture are left out of `VariableUnitData::Levels`.
void LoadIsometrics(FullUnitData& unitData);
/// Where that level's picture and bubble stand. A picture that has no place yet begins at (0, 0). The unit must be
/// held.
IsometricOffsetsDataItem& LoadSpriteDataByLevel(FullUnitData& unitData, int level);
/// Where the name of the current level's composition is kept; null for plants, which need no name, and where there is
/// none. The upgrade to the next level is named by that one.
std::string* CompositionNameOf(FullUnitData& unitData, CompositionType compositionType);
/// Null when the current level has none.
CompositionData* LoadComposition(FullUnitData& unitData, CompositionType compositionType, int plantType);

}  // namespace UnitsConstructor::UnitDataHelper
