#pragma once
#include "ui/facilities/building/rules/building_service.h"
#include "ui/facilities/building/rules/recipe_cards.h"

/// What is shown of a running craft.
struct CraftProcessParams {
    MaterialFieldBase::Params CraftParams;  // what it looks like
    IconFieldPanel::Params IncomeParams;    // and what comes of it
    TimePanel::Params TimeParams;
};

/// Works out the recipe cards of a workshop or field, and starts their recipes.
class UnitInteractionV3CraftService : public BuildingService {
public:
    static constexpr int NoCard = -1;
    struct Params {
        std::vector<RecipeCardParams> Elements;
        int ActiveCraftRecipeIndex = NoCard;  // the one in work
    };

    std::function<void()> OnStartCraft;

    /// No value for a building without recipes, and while it is upgraded or its goods wait.
    std::optional<Params> GetParams();
    static CraftProcessParams GetCraftProcessParams(const RecipeCardParams& card);
    TimePanel::Params GetTimeParams(const CraftingDataItem& recipe) const;
    /// The seconds that are shown for a recipe at a building's top level.
    static int BoostCraftAtLastLevel(int time);

    /// When it is refused, the player is offered what is missing.
    void TryStartCraft(int formulaId);
    /// A video's other reward: half of the time that is left.
    void OnSpeedUpHalfTimeAd() const;
    bool IsCrafting() const;
};
