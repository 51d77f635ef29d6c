#pragma once
#include "gamedata/economy/formula_evaluate_service.h"
#include "gamedata/scriptable_object_base.h"

class FormulaModel final : public ScriptableObjectBase<FormulaData, FormulaData> {
public:
    /// 0 for a formula that could not be read, which was logged. Throws `std::out_of_range` when there is none of this
    /// name.
    int Evaluate(std::string_view key, double x, double y = 0, double z = 0) const;

protected:
    void OnLoad() override;

private:
    std::unordered_map<std::string_view, std::optional<FormulaEvaluateService>> _services;
};
