/*
 * Gives each named formula of the design data a typed function, which passes its arguments by
 * position to `FormulaEvaluate` and returns a whole number. The formula model is looked up at
 * every call, so nothing is kept here between calls.
 */
#include "economy/formulas/formula_keeper.h"

#include <algorithm>

#include "foundation/lifecycle/play_state.h"
#include "foundation/lookups/design_data.h"
#include "gamedata/economy/formula_model.h"

namespace FormulaKeeper {
namespace {
int FormulaEvaluate(const char* key, double x, double y = 0, double z = 0) {
    const auto* formulas = PointerHelper::LoadModel<FormulaModel>();
    // Throws the same type as the header promises for a missing formula, so callers need only one
    // handler.
    if (!formulas) throw std::out_of_range("there are no formulas yet");
    return formulas->Evaluate(key, x, y, z);
}
}  // namespace

int GetPriceForSpeedUp(double seconds) {
    // Speeding up is free only in the main tutorial, which has the player do it. Other tutorials merely show prices,
    // which hold afterwards, too.
    if (seconds <= 0 || (PlayState::IsTutorialActive() && !PlayState::IsMainTutorialComplete())) return 0;
    // Keeps a formula that yields a negative number from paying the player for skipping time.
    return std::max(FormulaEvaluate("time_skip", seconds), 0);
}
int GetSellPrice(double firstCost) {
    return FormulaEvaluate("sell_price", firstCost);
}
int GetExperienceCraft(double craftingSeconds, double expRatio) {
    return FormulaEvaluate("exp_craft", craftingSeconds, expRatio);
}
int GetDeliveryCost(int materials, double distance, double factor) {
    return FormulaEvaluate("port_cost", materials, distance, factor);
}
int GetDeliveryCostDonate(int materials, double distance) {
    return FormulaEvaluate("port_cost_donate", materials, distance);
}
int GetDeliveryDuration(int materials, double distance, double factor) {
    return FormulaEvaluate("port_time", materials, distance, factor);
}

}  // namespace FormulaKeeper
