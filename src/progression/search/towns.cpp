/*
 * Picks another town for a search that the current one cannot satisfy, by what its shop data
 * offers or by the quests that wait there. Both searches return the first match, so the order of
 * their candidates is the preference.
 */
#include "progression/search/towns.h"

#include "foundation/lookups/design_data.h"
#include "foundation/lookups/texts.h"
#include "gamedata/progression/update_data_model.h"
#include "gamedata/world/world_characteristic_model.h"
#include "progression/quest_manager.h"
#include "progression/search_action_helper.h"
#include "shop/shop_manager.h"
#include "world/world_manager.h"

std::string Towns::TitleOf(WorldName town) {
    const auto* data = PointerHelper::LoadData<WorldCharacteristicModel>(town);
    return data ? PointerHelper::LoadLocale(data->Title) : "";
}

// Takes a material or a building: the makers of a material are tried first, then the sid itself.
WorldName Towns::ThatHas(int sid) {
    std::vector<int> kinds = SearchActionHelper::KindsThatMake(SearchActionHelper::RecipesFor(sid));
    kinds.push_back(sid);
    for (const int kind : kinds) {
        const ShopUnitDataItem* item = ShopManager::FindItem(kind);
        // Kinds that the shop does not list, or hides, name no towns and are skipped.
        const UpdateData* update =
            item && item->IsVisible ? PointerHelper::LoadData<UpdateDataModel>(item->UpdateId) : nullptr;
        if (!update) continue;
        for (const int world : update->Lands)
            if (WorldName(world) != WorldManager::CurrentWorldName() && WorldManager::HasMap(WorldName(world)))
                return WorldName(world);
    }
    return WorldName::Undefined;
}

WorldName Towns::WithQuests() {
    using enum QuestStateType;
    for (const QuestStateType state : {Current, ReadyToFinish, Unavailable})
        for (const QuestStateData* quest : QuestManager::Collection().Get(state)) {
            // An unavailable quest counts only if its parent quest is finished; one without a
            // parent does not.
            const bool waits = state != Unavailable || (quest->Parent && quest->Parent->IsFinished());
            if (!waits || quest->IsOfCurrentWorld()) continue;
            for (const int world : quest->Data->Worlds)
                if (WorldManager::IsWorldOpened(WorldName(world))) return WorldName(world);
        }
    return WorldName::Undefined;
}
