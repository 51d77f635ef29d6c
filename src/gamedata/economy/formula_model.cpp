/*
 * Builds evaluators for the loaded formulas and finds them by key.
 */
#include "gamedata/economy/formula_model.h"

#include "engine/core/log.h"

void FormulaModel::OnLoad() {
    for (const Formula& formula : _collection.Items) {
        // Enters the key, a view into `_collection`, before reading the formula: an entry left
        // empty makes `Evaluate` return 0 instead of throwing. Of formulas with equal keys the
        // first counts.
        const auto [place, isNew] = _services.try_emplace(formula.Key);
        if (!isNew) continue;
        try {
            place->second.emplace(formula);
        } catch (const std::invalid_argument& error) {
            Log::Error("{}", error.what());
        }
    }
}

int FormulaModel::Evaluate(std::string_view key, double x, double y, double z) const {
    const auto found = _services.find(key);
    if (found == _services.end()) throw std::out_of_range("there is no formula " + std::string(key));
    return found->second ? found->second->Evaluate(x, y, z) : 0;
}
