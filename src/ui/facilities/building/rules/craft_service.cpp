/*
 * Turns a building's recipes into cards, and starts the recipe whose card asks for it. GetParams
 * builds the cards with their lock, time and start action; TryStartCraft then either puts the
 * workers on the job or offers what is missing and tries again after the purchase. The cards'
 * actions point back to this service, so it must outlive them.
 */
#include "ui/facilities/building/rules/craft_service.h"

#include <cmath>

#include "foundation/lookups/design_data.h"
#include "gamedata/economy/crafting_data_model.h"
#include "monetisation/ads_manager.h"
#include "tutorial/tutorial_manager.h"
#include "units/unit_base.h"
#include "units/workers/techno_manager.h"

bool UnitInteractionV3CraftService::IsCrafting() const {
    return _unit && _unit->IsCrafting();
}

std::optional<UnitInteractionV3CraftService::Params> UnitInteractionV3CraftService::GetParams() {
    if (!_unit || !(_unit->IsSimpleStage() || IsCrafting())) return {};
    const UnitData& record = _unit->UnitData;
    Params params;
    for (const auto& recipe : UnitCraftingInfoService::RecipesOf(AdminData().AdminData)) {
        RecipeCardParams card = UnitCraftingInfoService::GetParams(record.SId(), recipe);
        // The lock is stored twice, for the card and for the info panel. A recipe of level 3 is
        // locked in a building of level 2 and open from level 3 on.
        card.IsLocked = card.Recipe.IsLocked = record.Level() < recipe.Level;
        card.Recipe.TimeParams = GetTimeParams(*recipe.Recipe);
        card.OnStart = [this, id = card.FormulaId] { TryStartCraft(id); };
        // Taken before the card is added, so the present size is the card's index. Only the first
        // card with the running formula counts.
        if (IsCrafting() && card.FormulaId == record.FormulaId() && params.ActiveCraftRecipeIndex == NoCard)
            params.ActiveCraftRecipeIndex = int(params.Elements.size());
        params.Elements.push_back(std::move(card));
    }
    _isPurchasingLocked = false;
    if (params.Elements.empty()) return {};
    return params;
}

CraftProcessParams UnitInteractionV3CraftService::GetCraftProcessParams(const RecipeCardParams& card) {
    // The formula must exist in the data, as the result is used without a check.
    const CraftingDataItem& recipe = *PointerHelper::LoadData<CraftingDataModel>(card.FormulaId);
    return {{recipe.OutViewId(), recipe.CountMaterial}, card.Recipe.IncomeParams, card.Recipe.TimeParams};
}

TimePanel::Params UnitInteractionV3CraftService::GetTimeParams(const CraftingDataItem& recipe) const {
    // Only a building at its highest level gets the shorter time.
    int seconds = AdminData().IsLimitLevel() ? BoostCraftAtLastLevel(recipe.CraftingTime) : recipe.CraftingTime;
    // Tutorials set their own deadline for a running craft, so the time really left is shown instead of the recipe's.
    if (TutorialManager::IsTutorialActive() && IsCrafting()) seconds = ProcessRemainingTime();
    TimePanel::Params params = UnitCraftingInfoService::GetTimeParams(seconds);
    // Only a running craft gets a countdown; otherwise the panel shows just the time the recipe
    // would take.
    if (IsCrafting()) params.TickTimeTextParams = GetTickParams(seconds);
    return params;
}

int UnitInteractionV3CraftService::BoostCraftAtLastLevel(int time) {
    // Takes off a quarter, rounded to whole seconds: 45 seconds give 11.25, rounded to 11, so 34
    // remain.
    return time - int(std::nearbyint(float(time) / 100 * 25));
}

void UnitInteractionV3CraftService::TryStartCraft(int formulaId) {
    const CraftingDataItem* recipe = PointerHelper::LoadData<CraftingDataModel>(formulaId);
    // Starts nothing in a building that is busy or whose goods wait to be collected, since its present recipe would be
    // lost.
    if (!recipe || !_unit || !_unit->IsSimpleStage() || !_unit->CraftingActivity) return;
    UnitBase& unit = *_unit;
    // The recipe is recorded before the job is tried and set back to 0 if no job starts, so a
    // refused recipe does not stay in the building's record.
    unit.UnitData.SetFormulaId(formulaId);
    if (TechnoManager::TryStartJob(unit, *unit.CraftingActivity, false)) return OnStartCraft();
    unit.UnitData.SetFormulaId(0);
    // The retry keeps only the id and goes through all the checks again, because the building may
    // have changed or been forgotten during the purchase.
    OfferMissing(CraftCostSubService::GetPurchasingExternalParams(*recipe, unit),
                 [this, formulaId] { TryStartCraft(formulaId); });
}

void UnitInteractionV3CraftService::OnSpeedUpHalfTimeAd() const {
    if (!IsCrafting()) return;
    // Moves the craft's time back by half of what is left. The division drops the remainder: with
    // 101 seconds left it moves by 50, and 51 remain.
    _unit->UnitData.SetCraftingTime(_unit->UnitData.CraftingTime() - ProcessRemainingTime() / 2);
    AdsManager::Limit().SetViewed(AdsType::UnitInteraction);
}
