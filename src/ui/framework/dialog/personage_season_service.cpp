/*
 * Makes a picture's name from the character's name, an underscore and the suffix of a theme. One
 * function only builds the name, the other also checks that such a sprite exists.
 */
#include "ui/framework/dialog/personage_season_service.h"

#include "content/addressables/addressable_manager.h"
#include "foundation/lookups/design_data.h"
#include "gamedata/presentation/theme_data_model.h"
#include "world/world_manager.h"

std::string PersonageSeasonService::GetPersonageByTheme(const std::string& personageName) {
    const auto* model = PointerHelper::LoadModel<ThemeDataModel>();
    const ThemeDataItem* theme = model ? model->GetItem(WorldManager::ThemeId()) : nullptr;
    // A suffix "Winter" turns "Ziziz_Full" into "Ziziz_Full_Winter". Without a theme model or an
    // entry for this world, the plain name remains.
    return theme ? personageName + "_" + theme->Suffix : personageName;
}

std::string PersonageSeasonService::TryGetPersonage(const std::string& personageName) {
    const std::string name = GetPersonageByTheme(personageName);
    if (AddressableManager::IsContainsSprite(name)) return name;
    // Goes through the themes in the order of the data; the first with a sprite wins.
    if (const auto* model = PointerHelper::LoadModel<ThemeDataModel>())
        for (const ThemeDataItem& theme : model->Data().Themes)
            if (AddressableManager::IsContainsSprite(personageName + "_" + theme.Suffix))
                return personageName + "_" + theme.Suffix;
    return {};
}
