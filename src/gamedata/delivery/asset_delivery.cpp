/*
 * Walks unit kinds and their levels to collect the animation and sprite names they use, with one
 * entry for each kind in the order given, even if it has no names.
 */
#include "gamedata/delivery/asset_delivery.h"

#include <algorithm>

namespace MultilevelService {

std::vector<AssetDelivery::UnitAnimationData> GetAnimationCollection(const std::vector<const UnitAdminItem*>& kinds) {
    std::vector<AssetDelivery::UnitAnimationData> all;
    for (const UnitAdminItem* kind : kinds) {
        AssetDelivery::UnitAnimationData& data = all.emplace_back();
        data.SId = kind->sId;
        for (int i = 0; i < kind->LevelsCount(); ++i) {
            const UnitLevelItem& level = kind->Level(i);
            // A name used at several levels is repeated, since each row also tells its level and
            // view.
            for (const std::string* name :
                 {&level.Animation.Craft, &level.Animation.Infinity, &level.Animation.Upgrade})
                if (!name->empty()) data.Compositions.push_back({kind->sId, level.Id, level.View, *name, {}});
        }
    }
    return all;
}

std::vector<AssetDelivery::SpritesUsingData> GetSpritesData(const std::vector<const UnitAdminItem*>& kinds) {
    std::vector<AssetDelivery::SpritesUsingData> all;
    for (const UnitAdminItem* kind : kinds) {
        std::vector<std::string> sprites;
        const auto add = [&](const std::string& name, bool isNeeded) {
            if (isNeeded && std::ranges::find(sprites, name) == sprites.end()) sprites.push_back(name);
        };
        for (const std::string* name : {&kind->View, &kind->Preview, &kind->DonatePreview}) add(*name, !name->empty());
        // Unlike the three names above, a level's view is added even when empty: view "a", no
        // previews and levels "a", "b", "" give "a", "b", "".
        for (int i = 0; i < kind->LevelsCount(); ++i) add(kind->Level(i).View, true);
        all.push_back({kind->sId, std::move(sprites)});
    }
    return all;
}

}  // namespace MultilevelService
