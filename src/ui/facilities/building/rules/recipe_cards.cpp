/*
 * Turns the recipes of the design data into cards for the window and into costs for a purchase.
 * RecipesOf collects pairs of level and recipe from a kind and drops those with incomplete data.
 * GetParams for a kind then builds one card from each pair, and takes the cost row and the number
 * of workers from CraftCostSubService. The pairs point at the recipes in the design data and do
 * not own them.
 */
#include "ui/facilities/building/rules/recipe_cards.h"

#include "economy/stock/stock_manager.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/counted_words.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/pictures.h"
#include "foundation/lookups/texts.h"
#include "foundation/text/object_extensions.h"
#include "gamedata/economy/crafting_data_model.h"
#include "gamedata/units/levelled_kinds.h"
#include "gamedata/units/shop_unit_data_model.h"
#include "server/time/unix_time.h"
#include "units/unit_kinds.h"

IconFieldPanel::Params CraftCostSubService::GetCostParams(const CraftingDataItem& recipe) {
    return {CanvasFieldHelper::GetParams(ScriptableListHelper::ToDictionarySafe(recipe.Formula))};
}

// Workers stand in the formula beside the materials, so this number comes from the same list as
// the cost row.
int CraftCostSubService::GetRequiredTechno(const CraftingDataItem& recipe) {
    return int(CheckService::Sum(recipe.Formula, StockManager::Workers));
}

PurchasingService::ExternalParams CraftCostSubService::GetPurchasingExternalParams(const CraftingDataItem& recipe,
                                                                                   const UnitBase& unit) {
    PurchasingService::ExternalParams request;
    request.Requirements = recipe.Formula;
    request.TransactionContext.Target = unit.UnitData.SId();
    return request;
}

namespace UnitCraftingInfoService {

std::vector<LevelRecipe> RecipesOf(const UnitAdminItem& kind) {
    std::vector<LevelRecipe> recipes;
    const auto add = [&](int level, int id) {
        const CraftingDataItem* recipe = PointerHelper::LoadData<CraftingDataModel>(id);
        // The return leaves the lambda, not the loops below, so one bad recipe is logged and the
        // rest are still collected.
        if (!recipe) return Log::Error("level {} of {} names the recipe {}, which there is not", level, kind.sId, id);
        // The whole formula is checked before the recipe is added, so a listed recipe has a valid
        // pointer and known materials.
        for (const ScriptableIntInt& need : recipe->Formula)
            if (!AdminDataHelper::GetMaterialData(need.Key))
                return Log::Error("the recipe {} needs {}, which is no material", id, need.Key);
        recipes.push_back({level, recipe});
    };
    // A building may bring several recipes at one level, while an entry of a field holds a single
    // id. A kind that is neither fails both casts and gives an empty list.
    if (const auto* building = dynamic_cast<const BuildingAdminItem*>(&kind))
        for (const auto& [level, ids] : building->AllRecipes())
            for (const int id : ids) add(level, id);
    if (const auto* field = dynamic_cast<const FieldAdminItem*>(&kind))
        for (const auto& [level, id] : field->AllRecipes()) add(level, id);
    return recipes;
}

std::vector<RecipeCardParams> GetParams(const CommonGameData& kind) {
    std::vector<RecipeCardParams> cards;
    if (const UnitAdminItem* design = UnitKind::AdminDataOf(kind.sId))
        for (const LevelRecipe& recipe : RecipesOf(*design)) cards.push_back(GetParams(kind.sId, recipe));
    return cards;
}

RecipeCardParams GetParams(int sid, const LevelRecipe& levelRecipe) {
    using enum EventType;
    // The pointer is not tested here; RecipesOf adds no null ones, and other callers must keep to
    // that.
    const CraftingDataItem& recipe = *levelRecipe.Recipe;
    const auto& shop = *PointerHelper::LoadModel<ShopUnitDataModel>();
    // The shop is asked whether it has the kind before the item is fetched, since a kind may be
    // absent from it.
    const bool isCommercial = shop.IsContains(sid) && shop.GetItem(sid)->MarketId == ShopUnitSection::Commercial;

    RecipeCardParams card;
    card.FormulaId = recipe.formulaId;
    // The card's picture follows OutViewId, while the income row below uses OutMaterialId, so the
    // two may differ.
    if (const MaterialDataItem* shown = AdminDataHelper::GetMaterialData(recipe.OutViewId()))
        card.Icon = PointerHelper::LoadSprite(shown->Preview, AtlasPackingTag::IC);
    if (!isCommercial) card.AmountText = "x" + ObjectExtensions::Abbreviate(recipe.CountMaterial);
    card.RequiredLevel = CountedWords::Level(levelRecipe.Level);
    card.Recipe = {.Title = PointerHelper::LoadLocale(recipe.Title),
                   .IncomeParams = {{{recipe.OutMaterialId, recipe.CountMaterial}}},
                   .CostParams = CraftCostSubService::GetCostParams(recipe),
                   .TimeParams = GetTimeParams(recipe.CraftingTime),
                   .RequiredTechno = CraftCostSubService::GetRequiredTechno(recipe)};
    card.QuestMarkerParams = {.Fid = recipe.formulaId,
                              .EventTypes = {ReadyCraft, StartCrafting, ImmediatelyCompleteCraft, SpeedUpCrafting}};
    return card;
}

// A duration of 0 gets a text of its own instead of a formatted time.
TimePanel::Params GetTimeParams(int seconds) {
    return {seconds != 0 ? UnixTime::SecondsToShortDate(seconds) : PointerHelper::LoadLocale("flash:1503302761287")};
}

}  // namespace UnitCraftingInfoService
