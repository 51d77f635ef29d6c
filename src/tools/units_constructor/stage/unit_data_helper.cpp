/*
 * Finds what belongs to a unit's levels: pictures, picture offsets and compositions.
 * LoadIsometrics fills a cache in the unit's data once, while the other methods look a record up
 * on each call and let the caller change it in place.
 */
#include "tools/units_constructor/stage/unit_data_helper.h"

#include <algorithm>

#include "tools/units_constructor/core/data_keeper.h"

namespace UnitsConstructor {

void UnitDataHelper::LoadIsometrics(FullUnitData& unitData) {
    VariableUnitData& data = unitData.Data;
    if (data.Sprites) return;
    data.Sprites.emplace();
    for (std::size_t i = 0; i < unitData.Levels.size(); ++i) {
        const std::string& view = unitData.Levels[i].View;
        if (!data.Sprites->Contains(view)) {
            const Sprite* sprite = DataKeeper::Get().AtlasList->UConstructorGetSprite(AtlasPackingTag::IM, view);
            if (!sprite) continue;
            (*data.Sprites)[view] = sprite;
        }
        // Only levels with a picture are listed, and levels that share a view share its picture:
        // views a, a, missing, b add 0, 1 and 3.
        data.Levels.push_back(int(i));
    }
}

IsometricOffsetsDataItem& UnitDataHelper::LoadSpriteDataByLevel(FullUnitData& unitData, int level) {
    const std::string& view = unitData.Levels.at(std::size_t(level)).View;
    auto& offsets = unitData.Data.Data.value().SpritesOffset;
    const auto found = std::ranges::find(offsets, view, &IsometricOffsetsDataItem::SpriteName);
    // A picture without offsets gets an entry of zeros, so even a lookup can change the unit's
    // data.
    return found != offsets.end() ? *found : offsets.emplace_back(IsometricOffsetsDataItem{view, {0, 0}, {0, 0}});
}

std::string* UnitDataHelper::CompositionNameOf(FullUnitData& unitData, CompositionType compositionType) {
    const std::size_t level = std::size_t(unitData.Data.Level), next = level + 1;
    switch (compositionType) {
        case CompositionType::Infinity:
            return &unitData.Levels.at(level).Animation.Infinity;
        case CompositionType::Craft:
            return &unitData.Levels.at(level).Animation.Craft;
        case CompositionType::Upgrade:
            // An upgrade's animation is stored with the level it leads to: at level 0 the name
            // comes from Levels[1], and the last level has none.
            return next < unitData.Levels.size() ? &unitData.Levels[next].Animation.Upgrade : nullptr;
        case CompositionType::Plant:
            break;
    }
    return nullptr;
}

CompositionData* UnitDataHelper::LoadComposition(FullUnitData& unitData, CompositionType compositionType,
                                                 int plantType) {
    if (compositionType == CompositionType::Plant) {
        auto& stages = unitData.Levels.at(std::size_t(unitData.Data.Level)).PlantData;
        // A negative plantType turns into a huge unsigned number and so gives null too.
        return std::size_t(plantType) < stages.size() ? &stages[std::size_t(plantType)] : nullptr;
    }
    const std::string* name = CompositionNameOf(unitData, compositionType);
    return name ? DataKeeper::Get().FindComposition(*name) : nullptr;
}

}  // namespace UnitsConstructor
