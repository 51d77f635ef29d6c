/*
 * Compiles a formula with muParser once and then calculates it with changing x, y and z. The
 * parser keeps the addresses of these variables, so they live with it in one heap object, which
 * stays in place when the service is moved. Each calculation first writes the variables and then
 * runs the parser.
 */
#include "gamedata/economy/formula_evaluate_service.h"

#include <fmt/format.h>
#include <muParser.h>

#include <algorithm>
#include <cctype>
#include <cmath>
#include <limits>
#include <stdexcept>

struct FormulaEvaluateService::Expression {
    mu::Parser parser;
    double x = 0, y = 0, z = 0;
};

namespace {

// muParser hands over all arguments in one array, so one function serves both forms: Log(8, 2) is
// ln 8 / ln 2, which is 3.
double LogOf(const double* arguments, int count) {
    if (count == 1) return std::log(arguments[0]);
    if (count == 2) return std::log(arguments[0]) / std::log(arguments[1]);
    throw mu::ParserError("Log takes a number and perhaps a base");
}

/// Turns decimal commas into points. Only commas outside of a function's brackets are decimal ones.
std::string WithPoints(std::string text) {
    std::string brackets;  // the open brackets: 'f' for those of functions
    char before = ' ';
    for (char& c : text) {
        // A letter or digit before the bracket, blanks aside, marks a function: in "(1,5 + x) *
        // pow(x, 2)" the first comma becomes a point and the second still separates arguments.
        if (c == '(') brackets += std::isalnum(static_cast<unsigned char>(before)) ? 'f' : '(';
        if (c == ')' && !brackets.empty()) brackets.pop_back();
        if (c == ',' && !brackets.ends_with('f')) c = '.';
        if (c != ' ') before = c;
    }
    return text;
}

}  // namespace

FormulaEvaluateService::FormulaEvaluateService(const Formula& formula)
    : _expression(std::make_unique<Expression>()), _rounding(formula.RoundingType) {
    auto& [parser, x, y, z] = *_expression;
    try {
        // Drops muParser's own functions and constants, so that formulas can use just the names
        // defined below.
        parser.ClearFun();
        parser.ClearConst();
        parser.DefineFun(
            "Exp", +[](double a) { return std::exp(a); });
        parser.DefineFun(
            "Log10", +[](double a) { return std::log10(a); });
        parser.DefineFun(
            "pow", +[](double a, double b) { return std::pow(a, b); });
        parser.DefineFun("Log", LogOf);
        parser.DefineVar("x", &x);
        parser.DefineVar("y", &y);
        parser.DefineVar("z", &z);
        parser.SetExpr(WithPoints(formula.Value));
        // muParser parses at the first evaluation, so this trial run with x, y and z at 0 brings
        // out mistakes in the text now.
        parser.Eval();
    } catch (const mu::ParserError& error) {
        throw std::invalid_argument(fmt::format("formula {}: {}", formula.Key, error.GetMsg()));
    }
}
// This and the destructor stand here because `Expression` is complete only in this source, and
// `unique_ptr` needs that to delete it.
FormulaEvaluateService::FormulaEvaluateService(FormulaEvaluateService&&) noexcept = default;
FormulaEvaluateService::~FormulaEvaluateService() = default;

double FormulaEvaluateService::Calculate(double x, double y, double z) const {
    _expression->x = x;
    _expression->y = y;
    _expression->z = z;
    return _expression->parser.Eval();
}

int FormulaEvaluateService::RoundValue(double value) const {
    switch (_rounding) {
        case Rounding::Round:
            value = std::nearbyint(value);
            break;  // halves are rounded to the even neighbour
        case Rounding::Floor:
            value = std::floor(value);
            break;
        case Rounding::Ceiling:
            value = std::ceil(value);
            break;
        default:
            return -1;
    }
    using Limits = std::numeric_limits<int>;
    // NaN would pass through `clamp` unchanged, and converting it to `int` is undefined.
    if (std::isnan(value)) return 0;
    return int(std::clamp(value, double(Limits::min()), double(Limits::max())));
}
