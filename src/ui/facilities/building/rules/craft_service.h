#pragma once
#include "ui/facilities/building/rules/building_service.h"
#include "ui/facilities/building/rules/recipe_cards.h"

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

    /// The building's recipe cards. No value when the building has no recipes, is being upgraded, or has goods to be
    /// collected.
    std::optional<Params> GetParams();
    static CraftProcessParams GetCraftProcessParams(const RecipeCardParams& card);
    TimePanel::Params GetTimeParams(const CraftingDataItem& recipe) const;
    /// How many seconds a recipe takes at a building's highest level, as the panel shows it.
    static int BoostCraftAtLastLevel(int time);

    /// Starts a recipe, or offers the player what is missing for it.
    void TryStartCraft(int formulaId);
    /// Halves the remaining time of the running craft, as a reward for a video.
    void OnSpeedUpHalfTimeAd() const;
    bool IsCrafting() const;
};
