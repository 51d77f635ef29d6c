#pragma once
#include <functional>

#include "gamedata/units/levelled_kinds.h"
#include "units/activities/timed_activity.h"

/// Offers one trade at a time, and another one after each trade or when its time is over. The record keeps the offer's
/// place in `SwapList` as its `FormulaId`.
class SwapHouseCraftingActivity final : public TimedActivity {
public:
    explicit SwapHouseCraftingActivity(UnitBase& unit) : TimedActivity(unit) {}

    /// The offers of all levels up to the current one.
    const std::vector<SwapItem>& SwapList() const { return _swapList; }
    /// Null while there is none.
    const SwapItem* CurrentSwap() const;
    std::function<void()> OnRefresh;  // the offer was replaced

    std::vector<ScriptableIntInt> GetRequirements() const override;
    void Start() override { Restart(false); }
    /// Both trade; nothing happens when the player cannot pay.
    void ImmediatelyCompleteProcess() override;
    void GiveReady() override { ImmediatelyCompleteProcess(); }
    void Restore() override;
    /// Replaces the offer by another one.
    void Reset() override;

private:
    void OnDeadline() override { Reset(); }
    void UpdateList();
    void SelectRandomSwap(bool excludeCurrent);
    void Restart(bool excludeCurrent);

    std::vector<SwapItem> _swapList;
    int _current = -1;
};
