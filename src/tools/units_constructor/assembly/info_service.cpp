/*
 * Derives the composition types from the level's index and the type name alone, so a level in the
 * middle gets three: `Infinity`, `Upgrade`, and `Craft` or, for a field, `Plant`.
 */
#include "tools/units_constructor/assembly/info_service.h"

std::vector<int> UnitsConstructor::InfoService::CompositionTypesOf(const FullUnitData& unitData) {
    using enum CompositionType;
    const bool isFirst = unitData.Data.Level == 0;
    const bool isLast = unitData.Data.Level == int(unitData.Levels.size()) - 1;
    const bool isField = unitData.TypeName == ViewUnitData::Field;
    std::vector<int> types;
    if (!isFirst) types.push_back(int(Infinity));
    if (!isFirst && !isField) types.push_back(int(Craft));
    if (!isLast) types.push_back(int(Upgrade));
    if (!isLast && !isFirst && isField) types.push_back(int(Plant));
    return types;
}
