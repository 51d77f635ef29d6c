/*
 * Gathers the data of the level-up window from the player's levels, the design data and the shop.
 * GetParams walks through the levels after the last rewarded one up to the current one, collects
 * the buildings they bring and takes the background of the highest that names its data. If none of
 * those buildings can be bought now, it adds further copies of kinds that can. LevelText is
 * independent of this and only turns a number into sprite tags.
 */
#include "ui/progression/levels/level_up_service.h"

#include <algorithm>

#include "economy/account/user_manager.h"
#include "economy/stock/stock_manager.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "foundation/lookups/design_data.h"
#include "shop/shop_manager.h"

namespace {

constexpr int FirstLevelWithVideo = 5;
constexpr std::string_view Landscapes[] = {"B_Alley",        "B_Canyon",     "B_Desert",   "B_Fountain",
                                           "B_IrishIslands", "B_Lighthouse", "B_SamsFarm", "B_SpringVillage",
                                           "B_Street",       "B_Brannock"};

std::string LandscapeOrAny(const std::string& name) {
    // An empty name, left when no level had data, is not in the list either and so also gets a
    // random landscape.
    if (std::ranges::count(Landscapes, name) > 0) return name;
    return std::string(Landscapes[Random::Get().Int(0, int(std::size(Landscapes)))]);
}

// Wider than CanBeBought: it also accepts offers that are neither Open nor ForBucks, as long as
// they are not None or AllOwned.
bool IsOnOffer(int sid) {
    const ShopManager::Offer offer = ShopManager::OfferOf(sid);
    return offer != ShopManager::Offer::None && offer != ShopManager::Offer::AllOwned;
}
bool CanBeBought(int sid) {
    const ShopManager::Offer offer = ShopManager::OfferOf(sid);
    return offer == ShopManager::Offer::Open || offer == ShopManager::Offer::ForBucks;
}

/// The kinds of building that the player has, and of which a level from `firstLevel` to `lastLevel` allows one more.
std::vector<int> FurtherCopies(int firstLevel, int lastLevel) {
    std::vector<int> kinds;
    for (const auto& [tab, items] : ShopManager::OrderedByTabsShopUnitData())
        for (const ShopUnitDataItem& item : items) {
            // The level that counts is that of the next copy, not of the kind itself. Kinds
            // without a next copy are passed over.
            const UnitInstance* next = ShopManager::GetShopUnitDataInstance(item, false);
            if (next && next->UserLevel >= firstLevel && next->UserLevel <= lastLevel && CanBeBought(item.Sid))
                kinds.push_back(item.Sid);
        }
    return kinds;
}

const ExperienceLevelData* DataOfLevel(int level) {
    const auto* model = PointerHelper::LoadModel<LevelDataModel>();
    const auto* data = model ? FirstWithId(model->GetItem()->ExperienceLevelDatas, &LevelData::Index, level) : nullptr;
    if (!data) Log::Error("the design data has no level {}", level);
    return data;
}

}  // namespace

LevelUpService::Params LevelUpService::GetParams() {
    const ExperienceLevelContainer& levels = StockManager::Levels().Experience();
    Params params;
    params.Level = levels.CurrentLevel();
    params.CanDoubleReward = params.Level >= FirstLevelWithVideo;
    for (const auto& [sid, count] : ScriptableListHelper::ToDictionarySafe(levels.UnpaidRewards()))
        params.Rewards.push_back({sid, count});
    // With level 6 rewarded and level 8 reached, the loop covers 7 and 8. A negative rewarded
    // level counts as 0, so the loop then starts at 1.
    const int firstLevel = std::max(UserManager::RewardedUserLevel(), 0) + 1;
    for (int level = firstLevel; level <= params.Level; ++level) {
        const ExperienceLevelData* data = DataOfLevel(level);
        if (!data) continue;
        // Each level overwrites the background of the one before, whereas the buildings of all
        // levels add up.
        params.Background = data->Background;
        std::ranges::copy_if(data->AvailableBuildings, std::back_inserter(params.AvailableBuildings), IsOnOffer);
    }
    if (std::ranges::none_of(params.AvailableBuildings, CanBeBought))
        for (const int kind : FurtherCopies(firstLevel, params.Level))
            if (!std::ranges::count(params.AvailableBuildings, kind)) params.AvailableBuildings.push_back(kind);
    params.Background = LandscapeOrAny(params.Background);
    return params;
}

std::string LevelUpService::LevelText(int level) {
    std::string text;
    // The digit is formatted as a character, so 12 gives one tag with index 1 and one with index
    // 2.
    for (const char digit : std::to_string(level)) text += fmt::format("<sprite=\"Numbers\" index={}>", digit);
    return text;
}
