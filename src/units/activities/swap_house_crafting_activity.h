#pragma once
#include <functional>

#include "gamedata/units/levelled_kinds.h"
#include "units/activities/timed_activity.h"

/// Offers one trade at a time in the barter market, and another after each trade or when the offer's time is over. The
/// record's `FormulaId` is the offer's place in `SwapList`.
class SwapHouseCraftingActivity final : public TimedActivity {
public:
    explicit SwapHouseCraftingActivity(UnitBase& unit) : TimedActivity(unit) {}

    /// All trades that the barter market may offer: those of all levels up to its current one.
    const std::vector<SwapItem>& SwapList() const { return _swapList; }
    /// The trade on offer; null while there is none.
    const SwapItem* CurrentSwap() const;
    std::function<void()> OnRefresh;  // called when the offer was replaced

    std::vector<ScriptableIntInt> GetRequirements() const override;
    void Start() override { Restart(false); }
    /// Carries out the trade on offer, if the player can pay.
    void ImmediatelyCompleteProcess() override;
    void GiveReady() override { ImmediatelyCompleteProcess(); }
    void Restore() override;
    /// Replaces the trade on offer with another one.
    void Reset() override;

private:
    void OnDeadline() override { Reset(); }
    void UpdateList();
    void SelectRandomSwap(bool excludeCurrent);
    void Restart(bool excludeCurrent);

    std::vector<SwapItem> _swapList;
    int _current = -1;
};
