#pragma once
#include "ui/facilities/building/rules/building_service.h"
#include "ui/facilities/building/rules/recipe_cards.h"

/// What the craft panel shows of a running craft.
struct CraftProcessParams {
    MaterialFieldBase::Params CraftParams;  // the picture of what is made
    IconFieldPanel::Params IncomeParams;    // what the craft yields
    TimePanel::Params TimeParams;
};

/// Works out the recipe cards of a workshop or field, and starts their recipes.
class UnitInteractionV3CraftService : public BuildingService {
public:
    static constexpr int NoCard = -1;
    struct Params {
        std::vector<RecipeCardParams> Elements;
        int ActiveCraftRecipeIndex = NoCard;  // the recipe that is being made
    };

    std::function<void()> OnStartCraft;

    /// The recipe cards of the building. No value for a building without recipes, while the building is upgraded, and
    /// while its goods wait to be collected.
    std::optional<Params> GetParams();
    static CraftProcessParams GetCraftProcessParams(const RecipeCardParams& card);
    TimePanel::Params GetTimeParams(const CraftingDataItem& recipe) const;
    /// How many seconds a recipe takes at a building's highest level, as the panel shows it.
    static int BoostCraftAtLastLevel(int time);

    /// Starts a recipe. When something is missing for it, offers that to the player.
    void TryStartCraft(int formulaId);
    /// Halves the time that the running craft still takes, as a reward for a video.
    void OnSpeedUpHalfTimeAd() const;
    bool IsCrafting() const;
};
