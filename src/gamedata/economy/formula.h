#pragma once
#include "engine/core/fields.h"

enum class Rounding { Round, Floor, Ceiling };

/// A price or a time as designers write it: an expression of x, y and z, which stand for numbers such as an amount or a
/// distance.
struct Formula {
    std::string Key, Value;
    Rounding RoundingType = Rounding::Round;
    static void Describe(auto& f) {
        f("Key", &Formula::Key);
        f("Value", &Formula::Value);
        f("RoundingType", &Formula::RoundingType);
    }
};
struct FormulaData {
    std::vector<Formula> Items;
    static void Describe(auto& f) { f("formulas", &FormulaData::Items); }
};
