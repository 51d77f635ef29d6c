/*
 * Runs a barter market that has one current offer at a time. UpdateList collects the offers of the
 * levels reached, SelectRandomSwap draws one by weight, and Restart stores its index in the record
 * and starts the refresh timer. A trade, or a deadline that Restore finds passed, ends in Reset,
 * which draws again without the current offer. The list must be filled before a draw, since
 * _current is an index into it.
 */
#include "units/activities/swap_house_crafting_activity.h"

#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "economy/stock/stock_manager.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "units/unit_base.h"

const SwapItem* SwapHouseCraftingActivity::CurrentSwap() const {
    return _current >= 0 && _current < std::ssize(_swapList) ? &_swapList[std::size_t(_current)] : nullptr;
}

std::vector<ScriptableIntInt> SwapHouseCraftingActivity::GetRequirements() const {
    if (const SwapItem* offer = CurrentSwap()) return {offer->ResourceGive};
    return {};
}

void SwapHouseCraftingActivity::UpdateList() {
    const auto& levels = _unit.UnitAdminData->AdminDataByCast<SwapHouseAdminItem>()->Levels;
    _swapList.clear();
    // At level 2 the list holds the offers of levels[0] and then levels[1]. A higher level only
    // appends, so a stored index keeps its meaning.
    for (int position = 0; position < _unit.UnitData.Level() && position < std::ssize(levels); ++position)
        for (const SwapItem& offer : levels[std::size_t(position)].SwapItems) _swapList.push_back(offer);
}

void SwapHouseCraftingActivity::SelectRandomSwap(bool excludeCurrent) {
    const SwapItem* excluded = excludeCurrent ? CurrentSwap() : nullptr;
    int total = 0;
    for (const SwapItem& offer : _swapList)
        if (&offer != excluded) total += offer.Probability;
    int drawn = Random::Get().Int(0, total);
    for (const SwapItem& offer : _swapList) {
        if (&offer == excluded) continue;
        // Weights 20, 30 and 50 with the second excluded give a total of 70; a draw of 45 leaves
        // 25 after the first and -25 after the third, which is chosen.
        drawn -= offer.Probability;
        if (drawn > 0) continue;
        _current = int(&offer - _swapList.data());
        return;
    }
    // Also reached when the only offer is the excluded one; _current then stays as it was.
    Log::Error("The probability for SwapHouse {} algorithm did n`t work", _unit.UnitData.Id());
}

void SwapHouseCraftingActivity::Restart(bool excludeCurrent) {
    SelectRandomSwap(excludeCurrent);
    _unit.UnitData.SetFormulaId(_current);
    RunFor(_unit.UnitAdminData->AdminDataByCast<SwapHouseAdminItem>()->RefreshTime);
    // Leaves the state of a barter market alone during its upgrade, while its offers go on changing.
    if (!IsBeingUpgraded()) SetState(ActionState::Crafting);
}

void SwapHouseCraftingActivity::Reset() {
    Log::Info("Reset");
    Restart(true);
    if (OnRefresh) OnRefresh();
}

void SwapHouseCraftingActivity::ImmediatelyCompleteProcess() {
    const SwapItem* offer = CurrentSwap();
    // When the price cannot be removed from the stock, the offer and its timer stay unchanged.
    if (!offer || !StockManager::Transaction().Remove({.Materials = {offer->ResourceGive}})) return;
    // Puts the traded goods even into a full stock, since the player has paid for them.
    StockManager::Transaction().Add({.Materials = {offer->ResourceGot}, .IsUnlimited = true});
    EventListener::OnDataUpdate(SimpleEventData(EventType::SwapMaterialSwapHouse, _unit.UnitData.Id()));
    Reset();
}

void SwapHouseCraftingActivity::Restore() {
    // Comes first, even during an upgrade, since offers are drawn from this list and looked up in
    // it.
    UpdateList();
    if (IsBeingUpgraded()) return;
    if (State() == ActionState::ReadyCraft) return Reset();
    if (State() != ActionState::Crafting || _unit.UnitData.CraftingTime() == 0) return Start();
    if (IsDue()) return Reset();
    _current = _unit.UnitData.FormulaId();
    CurrentSwap() ? Wait() : Start();  // the design data may no longer have the stored offer
}
