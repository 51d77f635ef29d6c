#pragma once
#include "gamedata/economy/formula_evaluate_service.h"
#include "gamedata/scriptable_object_base.h"

class FormulaModel final : public ScriptableObjectBase<FormulaData, FormulaData> {
public:
    /// Calculates the formula of this name. Returns 0 if it could not be read, which was logged. Throws
    /// `std::out_of_range` when there is no such formula.
    int Evaluate(std::string_view key, double x, double y = 0, double z = 0) const;

protected:
    void OnLoad() override;

private:
    std::unordered_map<std::string_view, std::optional<FormulaEvaluateService>> _services;
};
