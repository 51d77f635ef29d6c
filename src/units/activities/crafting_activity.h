#pragma once
#include "units/activities/timed_activity.h"

struct CraftingDataItem;

/// Turns materials into others in a workshop or on a field, by the recipe in the unit's record. Whoever starts the
/// activity sets the record's `FormulaId` first.
class CraftingActivityBase final : public TimedActivity, public IWorkersWalkingFromStartActivity {
public:
    explicit CraftingActivityBase(UnitBase& unit) : TimedActivity(unit) {}

    /// Lets the recipe's plant grow on a field. Does nothing while a plant grows there already, or when the recipe has
    /// none.
    static void StartCrop(UnitBase& field, const CraftingDataItem& recipe);

    std::vector<ScriptableIntInt> GetRequirements() const override;
    /// True when the unit is idle, and the stock holds what goes into the recipe.
    bool IsValid() const override;
    std::optional<TransactionContext> ContextOfSpentMaterialsForStartActivity() const override;
    void Start() override;
    void ImmediatelyCompleteProcess() override;
    /// Hands out the product. When the warehouse has no room for all of it, asks first whether to sell the rest; until
    /// the player agrees, the unit stays ready.
    void GiveReady() override;
    void Restore() override;

    std::span<const ElementData> CompositionElements() const override;
    void PlayCompositionByElementName(const std::string& name) override;
    void Initialize() override;

private:
    /// The recipe in the unit's record; null when none is chosen, or the design data no longer has it.
    const CraftingDataItem* Recipe() const;
    void TakeUpUnknownRecipe();
    void ShowWork();
    void Complete();
    void OfferToSell(const CraftingDataItem& recipe);
    void HandOut(const CraftingDataItem& recipe, int count);
    void ForgetRecipe();
};
