#pragma once
#include <memory>

#include "gamedata/economy/formula.h"

/// Calculates one formula. It knows x, y and z, the four operations, brackets, and Exp(a), Log(a), Log(a, base),
/// Log10(a) and pow(a, b). Decimals may have a comma outside of a function's brackets.
class FormulaEvaluateService {
public:
    /// Throws `std::invalid_argument` when the text is no formula.
    explicit FormulaEvaluateService(const Formula& formula);
    FormulaEvaluateService(FormulaEvaluateService&&) noexcept;
    ~FormulaEvaluateService();

    double Calculate(double x, double y = 0, double z = 0) const;
    /// Rounded as the formula wants it; what is too large for an `int` becomes the largest one.
    int Evaluate(double x, double y = 0, double z = 0) const { return RoundValue(Calculate(x, y, z)); }

private:
    int RoundValue(double value) const;

    struct Expression;
    std::unique_ptr<Expression> _expression;
    Rounding _rounding;
};
