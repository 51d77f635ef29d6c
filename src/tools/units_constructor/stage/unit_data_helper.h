#pragma once
#include "gamedata/presentation/units_constructor_records.h"

/// Finds what the stage shows of a unit at one of its levels.
namespace UnitsConstructor::UnitDataHelper {

/// Looks up the pictures of all levels of a unit, once. Levels without a picture are left out of
/// `VariableUnitData::Levels`.
void LoadIsometrics(FullUnitData& unitData);
/// Returns where the picture and the bubble of a level stand. A picture that has no place yet begins at (0, 0). The
/// server must have given the unit to this device.
IsometricOffsetsDataItem& LoadSpriteDataByLevel(FullUnitData& unitData, int level);
/// Returns where the name of the current level's composition is kept. Null for plants, which need no name, and where
/// there is no such composition. The upgrade to the next level is named by the next level.
std::string* CompositionNameOf(FullUnitData& unitData, CompositionType compositionType);
/// Returns the current level's composition of this type; null when it has none.
CompositionData* LoadComposition(FullUnitData& unitData, CompositionType compositionType, int plantType);

}  // namespace UnitsConstructor::UnitDataHelper
