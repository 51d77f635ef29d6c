#pragma once
#include <functional>
#include <string>
#include <vector>

#include "ui/facilities/building/widgets/time_panel.h"
#include "ui/facilities/purchase/purchasing_service.h"
#include "ui/framework/fields/field_panels.h"
#include "ui/progression/quests/quest_marker.h"

class UnitAdminItem;
class UnitBase;
struct CommonGameData;
struct CraftingDataItem;

/// What the player is told of the recipe that they have chosen.
struct RecipeInfoParams {
    std::string Title;
    IconFieldPanel::Params IncomeParams, CostParams;
    TimePanel::Params TimeParams;
    int RequiredTechno = 0;
    bool IsLocked = false;
};

struct RecipeCardParams {
    int FormulaId = 0;
    Ref<const Sprite> Icon;
    std::string AmountText, RequiredLevel;
    bool IsLocked = false;  // true when the building's level is too low
    RecipeInfoParams Recipe;
    QuestMarkerService::Params QuestMarkerParams;
    std::function<void()> OnStart;
};

/// Works out what a recipe costs: materials and workers.
namespace CraftCostSubService {
IconFieldPanel::Params GetCostParams(const CraftingDataItem& recipe);
int GetRequiredTechno(const CraftingDataItem& recipe);
/// The request to buy what the player lacks for a recipe. The caller adds the callbacks.
PurchasingService::ExternalParams GetPurchasingExternalParams(const CraftingDataItem& recipe, const UnitBase& unit);
}  // namespace CraftCostSubService

/// The recipe cards of a kind of building, whether or not the player has one.
namespace UnitCraftingInfoService {

struct LevelRecipe {
    int Level;  // the building's level that brings the recipe
    const CraftingDataItem* Recipe;
};
/// The recipes of a kind of building, by level; empty for a kind that makes nothing. Recipes that the design data
/// lacks, or whose materials it lacks, are logged and left out.
std::vector<LevelRecipe> RecipesOf(const UnitAdminItem& kind);

/// The recipe cards of a kind of building. None is locked, and none starts anything.
std::vector<RecipeCardParams> GetParams(const CommonGameData& kind);
RecipeCardParams GetParams(int sid, const LevelRecipe& recipe);
/// A recipe's duration as its card shows it before the start.
TimePanel::Params GetTimeParams(int seconds);

}  // namespace UnitCraftingInfoService
