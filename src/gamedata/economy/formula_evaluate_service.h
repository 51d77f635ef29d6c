#pragma once
#include <memory>

#include "gamedata/economy/formula.h"

/// Calculates one formula of the design data. Formulas may use x, y and z, the four operations, brackets, and Exp(a),
/// Log(a), Log(a, base), Log10(a) and pow(a, b). Outside of a function's brackets, decimals may be written with a
/// comma.
class FormulaEvaluateService {
public:
    /// Reads the formula. Throws `std::invalid_argument` when its text makes no sense.
    explicit FormulaEvaluateService(const Formula& formula);
    FormulaEvaluateService(FormulaEvaluateService&&) noexcept;
    ~FormulaEvaluateService();

    double Calculate(double x, double y = 0, double z = 0) const;
    /// Calculates the formula, and rounds the result as designers say. A result too large for an `int` becomes the
    /// largest one.
    int Evaluate(double x, double y = 0, double z = 0) const { return RoundValue(Calculate(x, y, z)); }

private:
    int RoundValue(double value) const;

    struct Expression;
    std::unique_ptr<Expression> _expression;
    Rounding _rounding;
};
