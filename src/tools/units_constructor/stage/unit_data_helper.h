#pragma once
#include "gamedata/presentation/units_constructor_records.h"

/// Finds what the stage shows of a unit at one of its levels.
namespace UnitsConstructor::UnitDataHelper {

/// Looks up the pictures of all levels of a unit, once. Levels without a picture are left out of
/// `VariableUnitData::Levels`.
void LoadIsometrics(FullUnitData& unitData);
/// Returns where the picture and the bubble of a unit's level stand; (0, 0) for a picture without a place yet. Throws
/// unless the server has sent the unit's offsets, as it does when the unit comes onto the stage.
IsometricOffsetsDataItem& LoadSpriteDataByLevel(FullUnitData& unitData, int level);
/// Returns the field with the name of the unit's composition (group of animations) of this type at its current level.
/// Null for plants, whose composition needs no name, and where there is no such composition. The name for an upgrade is
/// kept with the next level.
std::string* CompositionNameOf(FullUnitData& unitData, CompositionType compositionType);
/// Returns the composition of this type at the unit's current level; null when it has none.
CompositionData* LoadComposition(FullUnitData& unitData, CompositionType compositionType, int plantType);

}  // namespace UnitsConstructor::UnitDataHelper
