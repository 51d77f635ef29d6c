#pragma once
#include "units/activities/timed_activity.h"

struct CraftingDataItem;

/// Turns materials into others in a workshop or on a field, by the recipe in the unit's record: its `FormulaId`, which
/// must be set before the start.
class CraftingActivityBase final : public TimedActivity, public IWorkersWalkingFromStartActivity {
public:
    explicit CraftingActivityBase(UnitBase& unit) : TimedActivity(unit) {}

    /// Lets the recipe's plant grow on a field, unless one grows there already or the recipe has none.
    static void StartCrop(UnitBase& field, const CraftingDataItem& recipe);

    std::vector<ScriptableIntInt> GetRequirements() const override;
    /// True when the unit is idle, and the stock holds what goes into the recipe.
    bool IsValid() const override;
    std::optional<TransactionContext> ContextOfSpentMaterialsForStartActivity() const override;
    void Start() override;
    void ImmediatelyCompleteProcess() override;
    /// Hands out the product. When the stock has no room for all of it, first asks whether to sell the rest; until the
    /// player agrees, the unit stays ready.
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
